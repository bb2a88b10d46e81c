/*
 * Renders a site visit form with many column types, empty, filled, locked and disabled, and
 * generated forms of up to a thousand columns. A schema made by makeSection and a record keyed by
 * column key meet in TestForm, so keys in the answers have to match keys in the schema even for
 * columns in nested sections. Filled keeps the schema fixed and lets the form edit the record;
 * Shared also changes record and schema from outside while the form is mounted.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { makeFormStore, makeMember, TestForm, useRecord } from 'shared/components/modular/details/testForm';
import type { ModularRecordProperties } from 'shared/core/domain/record';
import type { SchemaColumn, SchemaElement, SchemaSection } from 'shared/core/domain/schema';
import { makeColumn, makeSection } from 'shared/core/domain/schema/testSchema';
import { setMomentLocale } from 'shared/core/localisation/dateLocale';
import { numberFormatter } from 'shared/core/localisation/numberFormatter';
import { Button } from 'shared/uiKit';

const option = (label: string, color: string, index: number) => ({ label, color, index });
const states = {
  open: option('To be mended', '#EC5F4F', 0),
  doing: option('Under way', '#F1CB46', 1),
  done: option('Accepted by the site manager and the customer', '#4FAA9F', 2),
};
/**
 * Keyed by the lower-cased label, and the answers refer to these keys: 'Dachdeckerarbeiten' is
 * stored as dachdeckerarbeiten. Index follows the order of the array, from 0 for Masonry to 7 for
 * Lifts.
 */
const trades = Object.fromEntries(
  ['Masonry', 'Électricité', 'Plumbing', 'Dachdeckerarbeiten', 'Painting', 'Joinery', 'Roofing', 'Lifts'].map(
    (label, index) => [label.toLowerCase(), option(label, '#3A83F7', index)],
  ),
);

/**
 * Generic, so a column stays a column and a section stays a section for the compiler. Without
 * withImage the spread of false adds nothing and the description has only its text.
 */
const describe = <Element extends SchemaElement>(element: Element, text: string, withImage = false): Element => ({
  ...element,
  description: {
    text,
    ...(withImage && {
      image: { filename: 'crack.jpg', downloadUrl: `${location.origin}/storage/crack-2.jpg` },
      document: { filename: 'How to measure cracks.pdf', downloadUrl: `${location.origin}/storage/cracks.pdf` },
    }),
  },
});

/**
 * The lock column closes the section it stands in, here the defect; title, number, date and people
 * lie outside it.
 */
const visit = makeSection('root', [
  makeColumn('title', { type: 'shortText' }, { name: 'Title' }),
  makeColumn('number', { type: 'automatedAutoIncrement', prefix: 'V-' }, { name: 'Number' }),
  makeColumn('date', { type: 'date', displayTime: true }, { name: 'Date of the visit' }),
  {
    ...describe(
      makeSection('defect', [
        makeColumn('lock', { type: 'checkbox', mode: 'completion', isLockingSection: true }, { name: 'Closed' }),
        describe(
          makeColumn('state', { type: 'selectSingle', options: states, allowColor: true }, { name: 'State' }),
          'Call 06 12 34 56 78 or see https://example.com/rules before you choose.',
        ),
        makeColumn('trades', { type: 'selectMultiple', options: trades }, { name: 'Trades that are concerned' }),
        makeColumn('width', { type: 'number', symbol: 'mm' }, { name: 'Width' }),
        makeColumn('cost', { type: 'currency' }, { name: 'Estimated cost' }),
        makeColumn('remarks', { type: 'longText' }, { name: 'Remarks' }),
      ]),
      'Take a picture of every crack, with something beside it that shows how large it is.',
      true,
    ),
    name: 'Defect',
    color: '#3A83F7',
  },
  {
    ...makeSection('people', [
      makeColumn('responsible', { type: 'user' }, { name: 'Responsible' }),
      makeColumn('present', { type: 'user', allowMultiple: true }, { name: 'Present' }),
    ]),
    name: 'People',
    color: '#F1CB46',
  },
]);

/**
 * Some values are there for the edge cases: removed is not among the options of state, and the
 * user gone belongs to no pool. The record is flat, so values of nested columns stand beside those
 * of the root.
 */
const answers: ModularRecordProperties = {
  title: { columnType: 'shortText', value: 'Crack above the lintel, see https://example.com/plan' },
  number: { columnType: 'shortText', value: 'V-42' },
  date: { columnType: 'date', value: new Date('2027-01-05T09:30:00Z') },
  state: { columnType: 'selectMultiple', value: ['done', 'removed'] },
  trades: { columnType: 'selectMultiple', value: ['masonry', 'dachdeckerarbeiten', 'painting'] },
  width: { columnType: 'number', value: 1234.5 },
  cost: { columnType: 'currency', value: 980 },
  remarks: {
    columnType: 'longText',
    value: 'Measured on Monday.\nIt was 2 mm last week, so the engineer comes on Thursday.\nNobody may stand below it.',
  },
  responsible: { columnType: 'user', value: ['ada'] },
  present: { columnType: 'user', value: ['bob', 'eve', 'gone'] },
};
/**
 * Its key is that of the locking checkbox in the defect section. It is merged over a record,
 * either at the start or by the Lock button.
 */
const locked: ModularRecordProperties = {
  lock: { columnType: 'checkbox', value: true, updatedAt: new Date('2027-01-04T15:00:00Z'), updatedBy: 'bob' },
};

/**
 * Holds the users named in the answers. The entry for gone has a username but an empty pools
 * object, unlike the three made by makeMember.
 */
const store = makeFormStore({
  ada: makeMember('Ada Lovelace', 'owner'),
  bob: makeMember('Bob Singh'),
  eve: makeMember('Ève Dupont-Desmoulins', 'external'),
  gone: { username: 'Gus', pools: {} },
});

type FormProps = { rootSection?: SchemaSection; initial?: ModularRecordProperties; disabled?: boolean };

/** As the app does for the language of its workspace. */
function useFormats() {
  const { language } = useTranslation().i18n;
  // Both setters change shared formatting state, not React state, so they run on each render ahead
  // of the form that formats with them.
  setMomentLocale(language);
  numberFormatter.setLocale(language);
}

const Filled = ({ rootSection = visit, initial, disabled }: FormProps) => {
  // Has to come before TestForm renders, or its first dates and numbers would be in the previous
  // language.
  useFormats();
  const { recordProperties, updateRecord } = useRecord(initial);
  return (
    <TestForm
      store={store}
      userRole="owner"
      rootSection={rootSection}
      recordProperties={recordProperties}
      updateRecord={updateRecord}
      disabled={disabled}
    />
  );
};

/** Buttons do what somebody else does to the same record. */
function Shared() {
  useFormats();
  const { recordProperties, updateRecord, setProperties } = useRecord(answers);
  // The schema is state here so that a column can disappear while the form is open.
  const [rootSection, setRootSection] = useState(visit);
  // Replaces the given keys in the newest record and keeps the rest, so edits already stored by
  // the form survive unless they touch the same key.
  const change = (properties: ModularRecordProperties) => setProperties((before) => ({ ...before, ...properties }));
  // Takes the column out of the schema only; the title value stays in the record. Pressing again
  // finds no title and yields an equal copy.
  const withoutTitle = () => {
    const { title: _, ...elements } = rootSection.elements;
    setRootSection({ ...rootSection, elements });
  };
  return (
    <View style={{ flex: 1 }}>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 4 }}>
        <Button
          id="write"
          text="Write"
          onPress={() =>
            change({
              title: { columnType: 'shortText', value: "A colleague's" },
              width: { columnType: 'number', value: 7 },
              trades: { columnType: 'selectMultiple', value: ['lifts'] },
            })
          }
        />
        <Button id="lock" text="Lock" onPress={() => change(locked)} />
        <Button id="unlock" text="Unlock" onPress={() => change({ lock: { columnType: 'checkbox', value: false } })} />
        <Button id="remove" text="Remove" onPress={withoutTitle} />
      </View>
      <TestForm
        store={store}
        userRole="owner"
        rootSection={rootSection}
        recordProperties={recordProperties}
        updateRecord={updateRecord}
      />
    </View>
  );
}

const kinds: readonly Parameters<typeof makeColumn>[1][] = [
  { type: 'shortText' },
  { type: 'number', symbol: 'kg' },
  { type: 'selectSingle', options: states },
  { type: 'date' },
  { type: 'user', allowMultiple: true },
  { type: 'longText' },
];
/**
 * Count includes the first column: 300 gives first and then c0 to c298. The kinds repeat every six
 * columns, so c0 and c6 are short texts and c5 is a long one. For a count of 1 the generated part
 * is empty. The fallback satisfies the type of the indexed access; the remainder always hits one
 * of the six kinds.
 */
const makeLongForm = (count: number) =>
  makeSection('root', [
    makeColumn('first', { type: 'shortText' }),
    ...Array.from(
      { length: count - 1 },
      (_, index): SchemaColumn => makeColumn(`c${index}`, kinds[index % kinds.length] ?? { type: 'shortText' }),
    ),
  ]);
/**
 * Built once, so re-rendering a story passes the same section object and the form is not given a
 * new schema each time.
 */
const long = { 1: makeLongForm(1), 300: makeLongForm(300), 1000: makeLongForm(1000) };

/**
 * Starting records are put together by spreading, and later keys win. The endless text repeats a
 * sentence of 27 characters 3704 times, which makes 100,008 characters.
 */
export const stories = {
  empty: () => <Filled />,
  filled: () => <Filled initial={answers} />,
  // Cost and trades are overridden with entries that have no value, so the locked section shows
  // both filled and empty columns.
  locked: () => (
    <Filled
      initial={{ ...answers, ...locked, cost: { columnType: 'currency' }, trades: { columnType: 'selectMultiple' } }}
    />
  ),
  disabled: () => <Filled disabled initial={{ ...answers, trades: { columnType: 'selectMultiple' } }} />,
  shared: Shared,
  one: () => <Filled rootSection={long[1]} />,
  hundreds: () => <Filled rootSection={long[300]} />,
  thousand: () => <Filled rootSection={long[1000]} />,
  'endless-text': () => (
    <Filled initial={{ remarks: { columnType: 'longText', value: 'Nobody may stand below it. '.repeat(3704) } }} />
  ),
};
