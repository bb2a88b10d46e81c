/*
 * Provides what the other scripts run on: the npm packages of the lock file, and a Chromium. Both
 * look first at what is already there, so a script can call them at every start.
 */
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { root } from './root.mjs';

const run = (command, args) => spawnSync(command, args, { cwd: root, stdio: 'inherit' }).status === 0;

/** Installs the packages of the lock file, unless these very ones are there. */
export function installPackages() {
  const stamp = join(root, 'node_modules/.installed-from');
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex');
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return;
  console.log('Installing packages…');
  if (!run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'])) throw new Error('npm ci failed');
  // Written only after npm ci succeeded. As npm ci empties node_modules first, a failed attempt
  // leaves no old stamp behind, and the next run tries again.
  writeFileSync(stamp, wanted);
}

const browserNames = ['chromium', 'chromium-browser', 'google-chrome-stable', 'google-chrome'];

function findBrowser() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM;
  const folders = (process.env.PATH ?? '').split(delimiter);
  // The name counts before the folder: a chromium late in the PATH wins over a google-chrome early
  // in it.
  return browserNames.flatMap((name) => folders.map((folder) => join(folder, name))).find((file) => existsSync(file));
}

/** The path of a Chromium on this machine; Debian's is installed where there is none and we may. */
export function installBrowser() {
  const found = findBrowser();
  if (found) return found;
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium…');
    run('apt-get', ['update', '-qq']);
    run('apt-get', ['install', '-y', '-qq', 'chromium']);
  }
  // Whether apt-get succeeded is judged by looking for the browser again.
  const installed = findBrowser();
  if (!installed) throw new Error('The journeys need Chromium: install it, or name it in the setting CHROMIUM.');
  return installed;
}
