/*
 * Builds the bundles to be measured, then runs the benchmark in a child process, passing on the
 * command line's arguments. Packages are installed first, because both steps run programs out of
 * node_modules.
 */
import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { installBrowser, installPackages } from './install.mjs';
import { root } from './root.mjs';

installPackages();
process.env.CHROMIUM = installBrowser();
const { buildApp } = await import('./buildApp.mjs');
for (const target of ['web', 'gallery', 'barePage']) buildApp(target);

// Back ends and browsers leave their data behind when a measure fails.
const folder = mkdtempSync(join(tmpdir(), 'zelfor-bench-'));
const { status } = spawnSync(
  join(root, 'node_modules/.bin/tsx'),
  [join(root, 'bench/support/run.ts'), ...process.argv.slice(2)],
  { cwd: root, stdio: 'inherit', env: { ...process.env, TMPDIR: folder } },
);
rmSync(folder, { recursive: true, force: true, maxRetries: 10, retryDelay: 100 });
// A child that a signal ended has the status null, and counts as failed.
process.exitCode = status ?? 1;
