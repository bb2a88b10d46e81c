/*
 * Runs the back end, restarted by tsx on changes, beside Expo's development server, and points the
 * app at the local port unless the environment names another back end.
 */
import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { installPackages } from './install.mjs';
import { root } from './root.mjs';

installPackages();
const port = process.env.PORT ?? '4400';
const bin = (name) => join(root, 'node_modules/.bin', name);
const children = [
  spawn(bin('tsx'), ['watch', join(root, 'service/main.ts')], { cwd: root, stdio: 'inherit' }),
  spawn(bin('expo'), ['start'], {
    cwd: root,
    stdio: 'inherit',
    env: { ...process.env, EXPO_PUBLIC_BACK_END: process.env.EXPO_PUBLIC_BACK_END ?? `http://localhost:${port}` },
  }),
];
/**
 * Also called when either child exits, so that the other does not run on alone.
 */
const stop = () => {
  for (const child of children) child.kill('SIGTERM');
};
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);
for (const child of children) child.on('exit', stop);
