import { fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildSync } from 'esbuild';
import type { Command, Seen } from './app';

const phoneModules = [
  '@react-native-async-storage/async-storage',
  '@react-native-community/netinfo',
  'expo-application',
  'expo-cellular',
  'expo-constants',
  'expo-crypto',
  'expo-device',
  'expo-localization',
  'expo-sqlite',
  'expo-sqlite/kv-store',
  'expo-web-browser',
  'expo/fetch',
  'react-native',
];

/** Libraries look at these to know that they are on a phone. */
const globals = `globalThis.window = globalThis.self = globalThis;
  Object.defineProperty(globalThis, 'navigator', { value: { product: 'ReactNative' } });
  const { JSDOM } = require('jsdom');
  globalThis.XMLHttpRequest = new JSDOM('', { url: process.env.EXPO_PUBLIC_BACK_END }).window.XMLHttpRequest;`;

/**
 * A phone without a screen, for what differs between phone and browser: here the platform has its phone's form, and the
 * libraries the one for React Native. Each start is a process, which can be ended in the middle of anything.
 */
export function createBarePhone(backEndUrl: string) {
  const folder = mkdtempSync(join(tmpdir(), 'phone-'));
  const appPath = join(folder, 'app.cjs');
  buildSync({
    entryPoints: [join(__dirname, 'app.ts')],
    outfile: appPath,
    bundle: true,
    platform: 'neutral',
    format: 'cjs',
    conditions: ['react-native', 'require'],
    mainFields: ['react-native', 'browser', 'main'],
    external: ['node:*', 'libsql'],
    alias: Object.fromEntries(phoneModules.map((name) => [name, join(__dirname, 'modules.js')])),
    banner: { js: globals },
    logOverride: { 'ignored-bare-import': 'silent' },
  });

  let endApp = async () => {};

  return {
    folder,
    /** Ends by itself before the statement after so many. */
    startApp(statements = Infinity) {
      const child = fork(appPath, {
        env: {
          ...process.env,
          EXPO_PUBLIC_BACK_END: backEndUrl,
          PHONE_FOLDER: folder,
          STATEMENTS: `${statements}`,
          NODE_PATH: join(__dirname, '../../node_modules'),
        },
        silent: !process.env.LOG,
      });
      const ended = once(child, 'exit');
      let seen: Seen | undefined;
      child.on('message', (message: Seen) => {
        seen = message;
      });
      endApp = async () => {
        child.kill('SIGKILL');
        await ended;
      };
      return {
        ended,
        get seen() {
          return seen;
        },
        tell: (command: Command, value?: string) => void child.send([command, value]),
        end: endApp,
      };
    },
    async remove() {
      await endApp();
      rmSync(folder, { recursive: true });
    },
  };
}
