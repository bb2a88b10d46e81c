/*
 * Compares each language's table of texts with the English one. Nested tables are flattened to
 * dotted keys, then the keys are compared as sets and the texts one by one for placeholders, tags
 * and blanks. The lists in the languages record hold the accepted differences. English runs
 * through the same checks against itself, which finds its own empty texts and unclosed tags.
 */
import type { TranslationTable } from '../resources';
import de from './de.json';
import en from './en.json';
import es from './es.json';
import fr from './fr.json';
import it from './it.json';

/**
 * The path grows by a name and a dot at each level, so a text "x" under b within a comes out as
 * ["a.b", "x"].
 */
function flatten(table: TranslationTable, path = ''): [key: string, text: string][] {
  return Object.entries(table).flatMap(([name, entry]) =>
    typeof entry === 'string' ? [[path + name, entry]] : flatten(entry, `${path}${name}.`),
  );
}

const english = new Map(flatten(en));

const formBuilderWarnings = [
  'deleteInstruction',
  'deleteColumn.warningColumn.folder',
  'deleteColumn.warningColumn.room',
  'deleteColumn.warningSection.folder',
  'deleteColumn.warningSection.room',
  'deleteOption.warning.folder',
  'deleteOption.warning.room',
  'formBuilder.infos.editColumnWarning.folder',
  'formBuilder.infos.editColumnWarning.room',
  'formBuilder.infos.editOptionWarning.folder',
  'formBuilder.infos.editOptionWarning.room',
];
/**
 * The added dot keeps a group from taking in neighbours whose names merely begin alike.
 */
const keysUnder = (...groups: string[]) =>
  [...english.keys()].filter((key) => groups.some((group) => key.startsWith(`${group}.`)));

type Language = {
  table: TranslationTable;
  /** These show in English. */
  untranslated?: string[];
  /**
   * Keys that this table must have although English lacks them.
   */
  own?: string[];
  /** Shown without the weight that English gives to a word. */
  withoutTags?: string[];
};

const languages: Record<string, Language> = {
  en: { table: en },
  fr: { table: fr },
  it: {
    table: it,
    untranslated: [
      ...formBuilderWarnings,
      ...keysUnder('planning.resources', 'planning.publish', 'planning.weekNavigation'),
      'planning.pageTitle',
      'planning.mobileView.empty',
      'planning.copy',
      'planning.paste',
    ],
    withoutTags: ['forgotPasswordContent'],
  },
  de: {
    table: de,
    own: [
      'formBuilder.schema.questionCounter',
      'formBuilder.schema.questionThreshold.folderSchema.title',
      'formBuilder.schema.questionThreshold.folderSchema.description',
      'formBuilder.schema.questionThreshold.roomSchema.title',
      'formBuilder.schema.questionThreshold.roomSchema.description',
    ],
  },
  es: { table: es, untranslated: [...formBuilderWarnings, ...keysUnder('planning')] },
};

/** The names of the tags around parts of a text, or nothing when a tag is not closed in its turn. */
function readTags(text: string): string | undefined {
  // A stack of the tags still open. With b opened, then i, a closing b pops i and the text is
  // refused.
  const open: string[] = [];
  const names = new Set<string>();
  for (const [, slash, name = ''] of text.matchAll(/<(\/?)(\w+)[^>]*>/g)) {
    if (!slash) open.push(name);
    else if (open.pop() !== name) return undefined;
    // Names are kept once and sorted later, so a translation may reorder or repeat its tags.
    names.add(name);
  }
  return open.length === 0 ? [...names].sort().join(', ') : undefined;
}

function findTextFaults(text: string, original: string, mayLackTags: boolean): string[] {
  const faults: string[] = [];
  if (text.trim() === '') faults.push('is empty');
  // A placeholder is compared as a whole, with any format pattern after its comma. One that the
  // translation leaves out is not reported.
  for (const placeholder of new Set(text.match(/{{.*?}}/g))) {
    if (!original.includes(placeholder)) faults.push(`has ${placeholder}, which English lacks`);
  }
  const tags = readTags(text);
  if (tags === undefined) faults.push('has a tag that is not closed in its turn');
  else if (tags !== readTags(original) && !(mayLackTags && tags === '')) {
    // The exemption covers a text with no tags at all; one with other tags than English still ends
    // up here.
    faults.push(`has the tags "${tags}", English "${readTags(original)}"`);
  }
  if (original.endsWith(' ') && !text.endsWith(' ')) faults.push('lacks the blank before what follows it');
  return faults;
}

/**
 * An own key has no English text and is compared with itself, so the checks for emptiness and
 * closed tags still apply.
 */
function findFaults({ table, untranslated = [], own = [], withoutTags = [] }: Language): string[] {
  const texts = new Map(flatten(table));
  const expected = new Set([...english.keys(), ...own]);
  // Once such a key is translated it counts as unexpected, so it must then leave the untranslated
  // list.
  for (const key of untranslated) expected.delete(key);
  return [
    ...[...expected].filter((key) => !texts.has(key)).map((key) => `${key}: is missing`),
    ...[...texts.keys()].filter((key) => !expected.has(key)).map((key) => `${key}: is not a key of this table`),
    ...[...texts].flatMap(([key, text]) =>
      findTextFaults(text, english.get(key) ?? text, withoutTags.includes(key)).map((fault) => `${key}: ${fault}`),
    ),
  ];
}

test.each(Object.entries(languages))('the texts in "%s" match the English ones', (code, language) => {
  // Comparing the whole list with an empty one shows every fault of a language in a single run.
  expect(findFaults(language).map((fault) => `${code} ${fault}`)).toEqual([]);
});

test('no line of a French text can begin with the mark that belongs to the one before', () => {
  // An ordinary blank before these marks lets a line break there; a no-break space does not match.
  expect(flatten(fr).filter(([, text]) => /\S [?!:;»]/.test(text))).toEqual([]);
});
