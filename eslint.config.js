import antfu from '@antfu/eslint-config'

export default antfu({
  vue: true,
  typescript: true,
  ignores: ['dist', 'src/pages.json', '**/*.md', 'services/files/public', 'src/static', 'src/hybrid'],
  rules: {
    // The page host adds the place to each console line; the app has no other log.
    'no-console': 'off',
    'ts/no-explicit-any': 'error',
    'node/prefer-global/process': 'off',
    'antfu/no-top-level-await': 'off',
    'vue/component-name-in-template-casing': 'off',
    // A line break inside running text shows as a blank.
    'vue/singleline-html-element-content-newline': ['warn', { ignores: ['text'] }],
  },
})
