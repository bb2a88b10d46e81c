/**
 * Makes the app's emojis and the words that find them out of open data. Run it to take in the emojis of a new year:
 * `node scripts/makeEmojiData.mjs`. What it makes is committed.
 */
import { spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { root } from './root.mjs';

const packages = [
  'emoji-datasource@16.0.0',
  'cldr-annotations-modern@45.0.0',
  'cldr-annotations-derived-modern@45.0.0',
];
const languages = ['en', 'fr', 'it', 'de', 'es'];
/** Phones draw new emojis years after these were named: until then people see an empty box. */
const newestVersion = 15;
const skinTones = ['1F3FB', '1F3FC', '1F3FD', '1F3FE', '1F3FF'];

const tables = join(root, 'shared/components/emoji/tables');
const folder = mkdtempSync(join(tmpdir(), 'emojis-'));
const install = spawnSync('npm', ['install', '--no-save', '--prefix', folder, ...packages], { stdio: 'inherit' });
if (install.status !== 0) process.exit(1);

const read = (path) => JSON.parse(readFileSync(join(folder, 'node_modules', path), 'utf8'));
const write = (name, data) => writeFileSync(join(tables, name), JSON.stringify(data));

const toCharacter = (unified) => String.fromCodePoint(...unified.split('-').map((code) => Number.parseInt(code, 16)));

/** Without those where two people have a tone each. */
function keepSkinTones(variations) {
  const kept = skinTones
    .filter((code) => variations[code])
    .map((code) => [code, { unified: variations[code].unified }]);
  return kept.length > 0 ? Object.fromEntries(kept) : undefined;
}

const emojis = read('emoji-datasource/emoji.json')
  .filter(({ obsoleted_by, added_in }) => !obsoleted_by && Number(added_in) <= newestVersion)
  .sort((one, other) => one.sort_order - other.sort_order)
  .map(({ unified, name, short_names, text, skin_variations }) => ({
    unified,
    name,
    short_names,
    text: text ?? undefined,
    skin_variations: skin_variations && keepSkinTones(skin_variations),
  }));
write('emojis.json', emojis);

for (const language of languages) {
  const annotations = {
    ...read(`cldr-annotations-modern/annotations/${language}/annotations.json`).annotations.annotations,
    ...read(`cldr-annotations-derived-modern/annotationsDerived/${language}/annotations.json`).annotationsDerived
      .annotations,
  };
  const words = emojis.flatMap(({ unified }) => {
    const character = toCharacter(unified);
    // The words stand with the bare characters, without the mark that asks for the coloured form.
    const { default: found } = annotations[character] ?? annotations[character.replaceAll('\ufe0f', '')] ?? {};
    return found ? [[character, found]] : [];
  });
  write(`keywords.${language}.json`, Object.fromEntries(words));
  console.log(`${language}: words for ${words.length} of ${emojis.length} emojis`);
}
const licences = packages.map((name) =>
  readFileSync(join(folder, 'node_modules', name.split('@')[0], 'LICENSE'), 'utf8'),
);
writeFileSync(join(tables, 'LICENSE.txt'), [...new Set(licences)].map((licence) => `${licence.trim()}\n`).join('\n'));
rmSync(folder, { recursive: true });
spawnSync('npx', ['biome', 'format', '--write', tables], { cwd: root, stdio: 'inherit' });
