import js from '@eslint/js';
import angular from 'angular-eslint';
import ts from 'typescript-eslint';

/** Imports go one way: records <- rules <- services <- components <- pages. The backend takes records and rules only. */
const house = (files, rooms, message) => ({
  files,
  ignores: ['**/*.spec.ts'],
  rules: { 'no-restricted-imports': ['error', { patterns: [{ group: rooms, message }] }] },
});

export default ts.config(
  { ignores: ['dist/**', '.angular/**', 'node_modules/**', 'src/assets/**'] },
  js.configs.recommended,
  {
    files: ['**/*.ts'],
    extends: [...ts.configs.recommended],
    rules: {
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-empty-function': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
    },
  },
  {
    files: ['src/app/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/prefer-standalone': 'off',
      '@angular-eslint/component-class-suffix': ['error', { suffixes: ['Page', 'Component'] }],
      '@typescript-eslint/no-restricted-imports': [
        'error',
        {
          paths: [
            {
              name: '@ionic/angular',
              allowTypeImports: true,
              message: "Take '@ionic/angular/ion-card': the whole kit weighs on every start.",
            },
          ],
        },
      ],
    },
  },
  {
    files: ['src/app/**/*.html'],
    extends: [...angular.configs.templateRecommended],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: 'Element[name=/^app-(card|long)-list$/] > ForLoopBlock[expression.ast.type!="BindingPipe"]:not(:has(> ForLoopBlock))',
          message: 'A list may grow: "@for (row of rows | inSteps; …)" draws only what is near the screen.',
        },
      ],
    },
  },
  {
    files: ['scripts/**/*.mjs', '*.js'],
    languageOptions: {
      globals: {
        console: 'readonly',
        process: 'readonly',
        URL: 'readonly',
        fetch: 'readonly',
        setInterval: 'readonly',
        clearInterval: 'readonly',
        setTimeout: 'readonly',
        clearTimeout: 'readonly',
        clearTimeout: 'readonly',
        Buffer: 'readonly',
      },
    },
  },
  {
    files: ['src/service-worker.js'],
    languageOptions: { globals: { addEventListener: 'readonly', importScripts: 'readonly', location: 'readonly', URL: 'readonly' } },
  },
  house(
    ['src/records/**/*.ts'],
    ['**/rules/**', '**/app/**', '**/backend/**', 'firebase*', '@angular/*', '@ionic/*'],
    'Records know nothing but records.',
  ),
  house(
    ['src/rules/**/*.ts'],
    ['**/app/**', '**/backend/**', 'firebase*', '@angular/*', '@ionic/*'],
    'Rules take records and nothing else.',
  ),
  house(
    ['src/app/{services,guard,interceptor}/**/*.ts'],
    ['**/components/**', '**/*.page', '**/backend/**'],
    'Services know no screens; those that they open stand in overlays/windows.ts.',
  ),
  {
    files: ['src/app/services/**/*.ts'],
    ignores: ['**/overlays/windows.ts', '**/*.spec.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        { selector: 'ImportExpression[source.value=/pages/]', message: 'Services fetch screens in overlays/windows.ts alone.' },
      ],
    },
  },
  house(
    ['src/app/components/**/*.ts'],
    ['**/*.page', '**/backend/**', 'firebase/**', '@capacitor*/**'],
    'Components know no pages; open one with a lazy import(). They reach data and the device through the services.',
  ),
  house(
    ['src/app/pages/**/*.ts'],
    ['**/backend/**', 'firebase/**', '@capacitor*/**'],
    'Pages reach data and the device through the services.',
  ),
  house(['backend/**/*.ts'], ['**/src/app/**'], 'The backend takes records and rules, nothing of the app.'),
);
