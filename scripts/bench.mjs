import { spawnSync } from 'node:child_process';
import { join } from 'node:path';
import { installBrowser, installPackages } from './install.mjs';
import { root } from './root.mjs';

installPackages();
process.env.CHROMIUM = installBrowser();
const { buildApp } = await import('./buildApp.mjs');
for (const target of ['web', 'gallery', 'barePage']) buildApp(target);

const { status } = spawnSync(
  join(root, 'node_modules/.bin/tsx'),
  [join(root, 'bench/support/run.ts'), ...process.argv.slice(2)],
  { cwd: root, stdio: 'inherit' },
);
process.exitCode = status ?? 1;
