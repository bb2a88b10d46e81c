/*
 * Bundles a target with Expo and keeps, in a stamp file beside the bundle, the hash of the sources
 * that went into it. A later call that finds the same hash returns the folder without building.
 * Run as a script, it builds the target named on the command line, or the web app, and prints its
 * folder.
 */
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from './root.mjs';
import { splitScript } from './splitScript.mjs';

const sources = [
  'index.ts',
  'app.json',
  'app.config.js',
  'babel.config.js',
  'metro.config.js',
  'package-lock.json',
  'scripts/splitScript.mjs',
  'src',
  'shared',
  'platform',
  'public',
  'assets',
];

/**
 * Yields the files below a folder, or the path itself if it is a file; a missing path yields
 * nothing. Names are sorted, so that the hash does not depend on the order in which the file
 * system lists them.
 */
function* filesOf(path) {
  if (!existsSync(path)) return;
  if (!statSync(path).isDirectory()) return void (yield path);
  for (const name of readdirSync(path).sort()) yield* filesOf(join(path, name));
}

/**
 * What can be built: the app for each platform, the page on which the browser tests try the kit's components, and the
 * one that the app's start is measured against.
 */
const targets = {
  web: { platform: 'web', sources: [], isLarge: true },
  android: { platform: 'android', sources: [] },
  gallery: { platform: 'web', sources: ['e2e/gallery'], entry: './e2e/gallery' },
  barePage: { platform: 'web', sources: ['bench/pages'], entry: './bench/pages/bare' },
};

function fingerprint(ownSources) {
  const hash = createHash('sha256');
  for (const source of [...sources, ...ownSources]) {
    // The path counts beside the content, so a renamed file gives another hash. It is taken
    // relative to the root, so the place of the checkout does not matter.
    for (const file of filesOf(join(root, source))) hash.update(file.slice(root.length)).update(readFileSync(file));
  }
  return hash.digest('hex');
}

/** Bundles a target into dist/, unless the bundle there is of these very sources. Gives its folder. */
export function buildApp(target) {
  const { platform, sources: ownSources, entry, isLarge } = targets[target];
  const folder = join(root, 'dist', target);
  const stamp = join(root, 'dist', `${target}.built-from`);
  const wanted = fingerprint(ownSources);
  if (existsSync(join(folder, 'metadata.json')) && existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted)
    return folder;
  console.log(`Building ${target}…`);
  // The stamp goes before the build and returns only after the last step, so a build that breaks
  // off is not taken for a finished one.
  rmSync(stamp, { force: true });
  const expo = join(root, 'node_modules/.bin/expo');
  const result = spawnSync(expo, ['export', '--platform', platform, '--output-dir', folder], {
    cwd: root,
    encoding: 'utf8',
    env: { ...process.env, CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', ...(entry && { APP_ENTRY: entry }) },
  });
  if (result.status !== 0) throw new Error(`${target} does not build:\n${result.stdout}\n${result.stderr}`);
  if (isLarge) splitScript(folder);
  writeFileSync(stamp, wanted);
  return folder;
}

if (process.argv[1] === import.meta.filename) console.log(buildApp(process.argv[2] ?? 'web'));
