/** Three kinds of tests: the client's logic in a browser's world, its components as the phone draws them, and the back end. */
const shared = {
  testPathIgnorePatterns: ['/node_modules/', '/e2e/', '/dist/'],
  // Their other form is one of modules, which Jest doesn't read.
  moduleNameMapper: {
    '^supercluster$': '<rootDir>/node_modules/supercluster/dist/supercluster.js',
    '^geojson-vt$': '<rootDir>/node_modules/geojson-vt/geojson-vt.js',
  },
};

/** Packages that come as modules only, beside those that the preset knows. */
const moduleOnlyPackages = [
  'immer',
  '@reduxjs/toolkit',
  'react-redux',
  'redux',
  'redux-thunk',
  'reselect',
  'firebase',
  '@firebase',
  '@shopify/flash-list',
];
const { transformIgnorePatterns } = require('jest-expo/android/jest-preset');

module.exports = {
  // Real back ends and their clients take part: on a busy machine they need their time.
  testTimeout: 30_000,
  projects: [
    {
      ...shared,
      displayName: 'logic',
      preset: 'jest-expo/web',
      testEnvironment: './testing/clientEnvironment.js',
      testMatch: ['<rootDir>/{src,shared,platform}/**/*.test.ts'],
    },
    {
      ...shared,
      displayName: 'components',
      preset: 'jest-expo/android',
      resolver: 'react-native-worklets/jest/resolver.js',
      setupFiles: ['react-native-gesture-handler/jestSetup', './testing/idlePhone.ts'],
      transformIgnorePatterns: transformIgnorePatterns.map((pattern) =>
        pattern.replace('(?!', `(?!${moduleOnlyPackages.map((name) => `${name}(/|$)`).join('|')}|`),
      ),
      testMatch: ['<rootDir>/{src,shared,platform}/**/*.test.tsx'],
    },
    {
      ...shared,
      displayName: 'service',
      testEnvironment: 'node',
      transform: { '\\.ts$': ['babel-jest', { presets: ['babel-preset-expo'] }] },
      moduleNameMapper: { ...shared.moduleNameMapper, '^shared/(.*)$': '<rootDir>/shared/$1' },
      testMatch: ['<rootDir>/{service,testing}/**/*.test.ts'],
    },
  ],
};
