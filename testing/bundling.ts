import type { BuildOptions } from 'esbuild';

/** Bundles the app's code as a browser gets it, in a second where the app's own bundler takes a minute. */
export const browserBundle = {
  bundle: true,
  jsx: 'automatic',
  write: false,
  resolveExtensions: ['.web.ts', '.web.tsx', '.web.js', '.ts', '.tsx', '.js', '.json'],
  mainFields: ['browser', 'module', 'main'],
  alias: { 'react-native': 'react-native-web' },
  logOverride: { 'ignored-bare-import': 'silent' },
} satisfies BuildOptions;
