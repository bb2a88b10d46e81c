/*
 * Searches the source files for icon names written as literals and checks that the icon font has a
 * glyph for each. Names that reach the icons through schema data are not found that way, so they
 * are added from the schema helpers.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { getIconFromColumnType, schemaIconsMap } from 'shared/core/domain/schema/schemaUtils';
import { getFontIcon, selectionJson } from '.';

const root = join(__dirname, '../../..');

/** Names written after "icon", "iconName", "closeIcon" and the like, and those of the icon components. */
const uses = /(?:\b\w*[iI]con(?:Name)?\s*(?:=|:|\?\?|=\{)\s*|<Icon\b[^>]*?\sname=)["']([a-z][a-z0-9-]*)["']/g;

/**
 * From iconName="plus" it takes plus, while a name in a variable gives nothing.
 */
function findUses(): Set<string> {
  const names = new Set<string>();
  for (const folder of ['src', 'shared']) {
    for (const file of readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })) {
      if (!/(?<!\.test)\.tsx?$/.test(file)) continue;
      for (const [, name] of readFileSync(join(root, folder, file), 'utf8').matchAll(uses)) names.add(name ?? '');
    }
  }
  return names;
}

test('every icon that the app names has a glyph', () => {
  const used = findUses();
  // Without this, a pattern that matches nothing would let the test pass.
  expect(used).toContain('chevron-left');
  const ofData = [...Object.values(schemaIconsMap), getIconFromColumnType('date'), getIconFromColumnType('user')];
  // Schemas are stored with names of their own for their icons.
  const drawn = [...used].filter((name) => !(name in schemaIconsMap));
  // Comparing with an empty list makes a failure print the names that lack a glyph.
  expect([...drawn, ...ofData].filter((name) => !(name in selectionJson))).toEqual([]);
});

test('a name without a glyph draws nothing', () => {
  expect(getFontIcon('none')).toBe('');
});
