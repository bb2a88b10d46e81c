import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const PARTS = 4;

/** Where the module begins that is nearest to a place in the code. Some are so large that the next is far away. */
function findModule(code, place) {
  const [before, after] = [code.lastIndexOf('\n__d(', place) + 1, code.indexOf('\n__d(', place) + 1];
  return place - before < after - place ? before : after;
}

/**
 * Makes several scripts of the app's one. A browser prepares each on a processor of its own, and runs them in order. Every
 * module begins a line, and any of them may begin a part: until the last line nothing runs.
 */
export function splitScript(folder) {
  const scripts = join(folder, '_expo/static/js/web');
  const pagePath = join(folder, 'index.html');
  const page = readFileSync(pagePath, 'utf8');
  const [name] = page.match(/index-\w+\.js/);
  const code = readFileSync(join(scripts, name), 'utf8');
  const ends = Array.from({ length: PARTS }, (_, part) =>
    part === PARTS - 1 ? code.length : findModule(code, (code.length * (part + 1)) / PARTS),
  );
  // All have the hash of the whole: a changed part makes another app.
  const names = ends.map((_, part) => (part === 0 ? name : name.replace('index', `part${part + 1}`)));
  names.forEach((partName, part) => {
    writeFileSync(join(scripts, partName), code.slice(ends[part - 1] ?? 0, ends[part]));
  });
  const split = page.replace(new RegExp(`<script [^>]*${name}[^>]*></script>`), (tag) =>
    names.map((partName) => tag.replace(name, partName)).join(''),
  );
  writeFileSync(pagePath, split);
}
