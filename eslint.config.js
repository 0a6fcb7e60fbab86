import antfu from '@antfu/eslint-config'

/** The folders of `src`, in order: none may import from those before it, except types. */
const LAYERS = ['app', 'pages', 'components', 'hooks', 'store', 'api', 'utils']

const callsInApi = {
  regex: '/request/request$',
  allowTypeImports: true,
  message: 'Calls to the services stand in src/api.',
}

const oneWayImports = LAYERS.slice(1).map((layer, place) => ({
  files: [`src/${layer}/**`],
  ignores: ['**/*.test.ts'],
  rules: {
    'ts/no-restricted-imports': ['error', {
      patterns: [{
        regex: `^(@|(\\.\\./)*\\.\\.)/(${LAYERS.slice(0, place + 1).join('|')})(/|$)`,
        allowTypeImports: true,
        message: 'Imports point from pages to components, hooks, store, api and utils.',
      }, ...['api', 'utils'].includes(layer) ? [] : [callsInApi]],
    }],
  },
}))

export default antfu({
  vue: true,
  typescript: true,
  ignores: ['dist', 'nativeplugins', 'src/manifest.json', 'src/pages.json', '**/*.md', 'services/files/public', 'src/static', 'src/hybrid'],
  rules: {
    // The console is the app's only log. The page host adds to each line where it comes from.
    'no-console': 'off',
    'ts/no-explicit-any': 'error',
    // An aborted call rejects without a reason.
    'prefer-promise-reject-errors': ['error', { allowEmptyReject: true }],
    'node/prefer-global/process': 'off',
    'antfu/no-top-level-await': 'off',
    'vue/component-name-in-template-casing': 'off',
    // Inside running text, a line break would show as a space.
    'vue/singleline-html-element-content-newline': ['warn', { ignores: ['text'] }],
  },
}, ...oneWayImports)
