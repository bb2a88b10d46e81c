import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './root.mjs';

const sources = [
  'index.ts',
  'app.json',
  'babel.config.js',
  'package-lock.json',
  'src',
  'shared',
  'platform',
  'public',
  'assets',
];

function* filesOf(path) {
  if (!existsSync(path)) return;
  if (!statSync(path).isDirectory()) return void (yield path);
  for (const name of readdirSync(path).sort()) yield* filesOf(join(path, name));
}

function fingerprint() {
  const hash = createHash('sha256');
  for (const source of sources) {
    for (const file of filesOf(join(root, source))) hash.update(file.slice(root.length)).update(readFileSync(file));
  }
  return hash.digest('hex');
}

/** Bundles the app for "web" or "android" into dist/, unless the bundle there is of these very sources. */
export function buildApp(platform) {
  const folder = join(root, 'dist', platform);
  const stamp = join(root, 'dist', `${platform}.built-from`);
  const wanted = fingerprint();
  if (existsSync(join(folder, 'metadata.json')) && existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted)
    return folder;
  console.log(`Building the app for ${platform}…`);
  rmSync(stamp, { force: true });
  const expo = join(root, 'node_modules/.bin/expo');
  const result = spawnSync(expo, ['export', '--platform', platform, '--output-dir', folder], {
    cwd: root,
    encoding: 'utf8',
    env: { ...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' },
  });
  if (result.status !== 0)
    throw new Error(`The app does not build for ${platform}:\n${result.stdout}\n${result.stderr}`);
  writeFileSync(stamp, wanted);
  return folder;
}
