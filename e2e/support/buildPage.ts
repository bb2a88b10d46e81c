/*
 * Bundles an entry point in memory, then fills a folder with the public files, that script and an
 * index.html that loads it. The folder is emptied only after the bundling, so a build that fails
 * leaves the old one in place.
 */
import { createHash } from 'node:crypto';
import { cp, mkdir, readFile, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { build } from 'esbuild';
import { browserBundle } from '../../testing/bundling';

const root = join(__dirname, '../..');

export const platformPage = join(__dirname, '../platform/page.ts');

/** Lays a small app out as the real one is: the public files, and a script that bears the hash of its content. */
export async function buildPage(folder: string, title: string, entryPoint = platformPage): Promise<void> {
  const { outputFiles } = await build({
    entryPoints: [entryPoint],
    ...browserBundle,
    minify: true,
    define: { 'process.env.NODE_ENV': '"production"', 'process.env': '{}', __DEV__: 'false' },
    banner: { js: `document.title = ${JSON.stringify(title)};` },
  });
  const script = outputFiles[0]?.contents ?? new Uint8Array();
  // The title is part of the script through the banner, so two builds that differ in nothing but
  // their title still get different script names.
  const scriptPath = `/_expo/static/js/web/index-${createHash('md5').update(script).digest('hex')}.js`;

  await rm(folder, { recursive: true, force: true });
  await cp(join(root, 'public'), folder, { recursive: true });
  // Writing a file doesn't create the folders above it, so they have to be there first.
  await mkdir(join(folder, '_expo/static/js/web'), { recursive: true });
  await writeFile(join(folder, scriptPath), script);
  const page = await readFile(join(folder, 'index.html'), 'utf8');
  await writeFile(
    join(folder, 'index.html'),
    page.replace('</body>', () => `<script src="${scriptPath}" defer></script></body>`),
  );
}
