import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'
import prettier from 'eslint-config-prettier'

const browserGlobals = ['window', 'document', 'navigator', 'localStorage', 'sessionStorage', 'location', 'history']

/** Layers from the top down; a file may import its own layer and the ones below it. */
const layers = [
  { files: ['src/components/**'], above: ['pages', 'app', 'views'] },
  { files: ['src/hooks/**'], above: ['pages', 'app', 'views'] },
  // rules tell the user nothing
  { files: ['src/domain/**'], above: ['pages', 'app', 'views', 'components', 'hooks', 'platform/feedback'] },
  { files: ['src/store/**', 'src/utils/**'], above: ['pages', 'app', 'views', 'components', 'hooks', 'domain'] },
  {
    files: ['src/platform/**', 'src/config/**'],
    above: ['pages', 'app', 'views', 'components', 'hooks', 'domain', 'store', 'utils'],
  },
]

export default ts.config(
  { ignores: ['dist', 'test-results', 'android', 'ios'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    rules: {
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/no-v-html': 'error',
      'no-console': ['error', { allow: ['warn', 'error'] }],
      '@typescript-eslint/no-unused-vars': ['error', { varsIgnorePattern: '^_', argsIgnorePattern: '^_' }],
    },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['src/platform/**', 'src/**/*.test.ts', 'src/testSetup.ts'],
    rules: { 'no-restricted-globals': ['error', ...browserGlobals] },
  },
  ...layers.map(({ files, above }) => ({
    files,
    ignores: ['src/config/pageTable.ts', '**/*.test.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              regex: `^(@/|(\\.\\./)+)(${above.map(path => (path.includes('/') ? `${path}$` : `${path}/`)).join('|')})`,
              message: 'Imports point downwards only.',
            },
          ],
        },
      ],
    },
  })),
  { files: ['scripts/**', 'sandbox/**', 'tests/**'], rules: { 'no-console': 'off' } },
  prettier,
)
