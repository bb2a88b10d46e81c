/**
 * Every check of the project, one after another, whatever the earlier ones said. The last line counts them all:
 * each test of the runners, and each check that is no test runner as one.
 */
import { spawn } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { installBrowser, installPackages } from './install.mjs';
import { root } from './root.mjs';

installPackages();
process.env.CHROMIUM = installBrowser();
const { buildApp } = await import('./buildApp.mjs');

const reports = mkdtempSync(join(tmpdir(), 'zelfor-tests-'));
const total = { passed: 0, failed: 0 };
const count = (passed, failed) => {
  total.passed += passed;
  total.failed += failed;
};

const run = (name, args, env = {}) =>
  new Promise((resolve) => {
    const child = spawn(join(root, 'node_modules/.bin', name), args, {
      cwd: root,
      stdio: ['ignore', 'inherit', 'inherit'],
      env: { ...process.env, ...env },
    });
    child.on('exit', (code) => resolve(code === 0));
  });

async function check(label, work) {
  console.log(`\n== ${label}`);
  const startedAt = Date.now();
  try {
    await work();
  } catch (error) {
    console.error(error instanceof Error ? error.message : error);
    count(0, 1);
  }
  console.log(`== ${label}: ${((Date.now() - startedAt) / 1000).toFixed(1)} s`);
}

/** A runner that died before it wrote its report, or failed beside its tests, counts as one failure. */
function countReport(file, isPassed, read) {
  let counted;
  try {
    counted = read(JSON.parse(readFileSync(file, 'utf8')));
  } catch {
    return count(0, 1);
  }
  count(counted.passed, counted.failed === 0 && !isPassed ? 1 : counted.failed);
}

const passes = async (...command) => ((await run(...command)) ? count(1, 0) : count(0, 1));

await check('Types', () => passes('tsc', []));
await check('Lint and format', () => passes('biome', ['check', '--error-on-warnings']));
await check('Unit and integration tests', async () => {
  const file = join(reports, 'jest.json');
  const isPassed = await run('jest', ['--silent', '--json', `--outputFile=${file}`]);
  countReport(file, isPassed, (report) => ({
    passed: report.numPassedTests,
    failed: report.numFailedTests + report.numRuntimeErrorTestSuites,
  }));
});
for (const target of ['web', 'android', 'gallery']) {
  await check(`Bundle: ${target}`, () => {
    buildApp(target);
    count(1, 0);
  });
}
for (const [label, options] of [
  ['Journeys', ['--grep-invert=@alone']],
  // These look at frames and pauses, which others at their side would disturb.
  ['Smoothness', ['--grep=@alone', '--workers=1']],
]) {
  await check(label, async () => {
    const file = join(reports, `${label}.json`);
    const args = ['test', '--reporter=list,json', ...options];
    const isPassed = await run('playwright', args, { PLAYWRIGHT_JSON_OUTPUT_NAME: file });
    countReport(file, isPassed, ({ stats }) => ({ passed: stats.expected + stats.flaky, failed: stats.unexpected }));
  });
}

rmSync(reports, { recursive: true, force: true });
console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed > 0 ? 1 : 0;
