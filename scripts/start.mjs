/*
 * Installs the packages, builds the web app if its sources changed, and runs the service with the
 * folder of the bundle in APP_DIR.
 */
import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { buildApp } from './buildApp.mjs';
import { installPackages } from './install.mjs';
import { root } from './root.mjs';

installPackages();
const appFolder = buildApp('web');
const service = spawn(join(root, 'node_modules/.bin/tsx'), [join(root, 'service/main.ts')], {
  cwd: root,
  stdio: 'inherit',
  env: { ...process.env, APP_DIR: appFolder },
});
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => service.kill(signal));
// An end by signal counts as an ordinary stop; otherwise the service's own exit code is passed on.
service.on('exit', (code, signal) => process.exit(signal ? 0 : (code ?? 1)));
