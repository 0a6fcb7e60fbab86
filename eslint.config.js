import antfu from '@antfu/eslint-config'

/** Each may import from those after it. */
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
  ignores: ['dist', 'src/manifest.json', 'src/pages.json', '**/*.md', 'services/files/public', 'src/static', 'src/hybrid'],
  rules: {
    // The page host adds the place to each console line; the app has no other log.
    'no-console': 'off',
    'ts/no-explicit-any': 'error',
    // An aborted call ends without a reason.
    'prefer-promise-reject-errors': ['error', { allowEmptyReject: true }],
    'node/prefer-global/process': 'off',
    'antfu/no-top-level-await': 'off',
    'vue/component-name-in-template-casing': 'off',
    // A line break inside running text shows as a blank.
    'vue/singleline-html-element-content-newline': ['warn', { ignores: ['text'] }],
  },
}, ...oneWayImports)
