/*
 * Offers tasks on window that time the conversion of 10,000 records and 10,000 messages, and the
 * selection of a room's messages. The data is built once when the page loads and shared by all
 * tasks, so no task includes its making. Next to the two conversions stands a structuredClone of
 * the same input, as a measure of what merely copying that much data takes. Each task returns
 * milliseconds.
 */
import { Timestamp } from 'firebase/firestore';
import { normalizeMessages } from 'shared/core/backend/normalisers/messages';
import { toModularFolders } from 'shared/core/backend/normalisers/records';
import type { RawMessage, RawModularFolder, RawProperty } from 'shared/core/backend/raw';
import type { ColumnDefinition } from 'shared/core/domain/schema/columnTypes';
import { makeColumn, makeSection } from 'shared/core/domain/schema/testSchema';
import { selectRoomOptimisticMessages } from 'shared/core/modules/messageData/selectors';

const count = 10_000;
const columnCount = 50;

const make = <Item>(length: number, makeItem: (index: number) => Item) =>
  Array.from({ length }, (_, index) => makeItem(index));
/**
 * Counts minutes from the start of 5 January 2026 in UTC, as months begin at 0: at(60) is one
 * o'clock that night.
 */
const at = (minute: number) => Timestamp.fromMillis(Date.UTC(2026, 0, 5) + minute * 60_000);

/** What a site's records hold. */
const kinds: readonly (readonly [ColumnDefinition, (record: number) => RawProperty])[] = [
  [{ type: 'shortText' }, (record) => ({ columnType: 'shortText', value: `Door ${record}` })],
  [{ type: 'number' }, (record) => ({ columnType: 'number', value: record / 8 })],
  [{ type: 'selectSingle', options: {} }, (record) => ({ columnType: 'select', value: [`option-${record % 5}`] })],
  [{ type: 'date' }, (record) => ({ columnType: 'date', value: at(record) })],
  [{ type: 'longText' }, () => ({ columnType: 'longText', value: 'The frame is bent, the glass is whole.' })],
];
/**
 * The kinds repeat every five columns: column 7 gives 7 % 5 = 2, a single select. The 50 columns
 * hold ten of each kind, and the schema and the records both go through here, so their types
 * agree.
 */
const kindOf = (column: number) => kinds[column % kinds.length] as (typeof kinds)[number];

const rootSection = makeSection(
  'root',
  make(columnCount, (column) => makeColumn(`column-${column}`, kindOf(column)[0])),
);

/**
 * 10,000 records with 50 properties each come to half a million properties.
 */
const records = make(count, (record): RawModularFolder & { id: string } => ({
  id: `record-${record}`,
  poolId: 'acme',
  roomId: 'site',
  schemaId: 'doors',
  properties: Object.fromEntries(
    make(columnCount, (column) => [
      `column-${column}`,
      { ...kindOf(column)[1](record), updatedAt: at(record), updatedBy: 'ann' },
    ]),
  ),
  incrementalId: record,
  roomSchemaOrder: record,
  updatedAt: at(record),
  userIds: ['ann', 'ben'],
  visibility: 'private',
}));

/**
 * Every third message is from Ann, who is also the user they are normalised for, and every tenth
 * carries a reaction.
 */
const messages = make(
  count,
  (message): RawMessage => ({
    roomId: 'site',
    senderId: message % 3 === 0 ? 'ann' : 'ben',
    createdAt: at(message),
    updatedAt: at(message),
    type: 'text',
    text: [
      { type: 'mention', userId: 'ann' },
      { type: 'text', content: ` the wall on floor ${message} is dry` },
    ],
    reactions: message % 10 === 0 ? { ann: { emoji: '👍', reactedAt: at(message) } } : undefined,
  }),
);
/**
 * Stands in for the snapshots of the SDK with just an id and data(). As data() hands out a
 * finished object, the SDK's own decoding is not in the time.
 */
const messageSnapshots = messages.map((message, index) => ({ id: `message-${index}`, data: () => message }));

type State = Parameters<ReturnType<typeof selectRoomOptimisticMessages>>[0];
const entities = normalizeMessages(messageSnapshots, 'ann');
/** Another one each time, as after any change to another part of the state. */
const makeState = (site = entities) => ({ messageData: { messages: { site } } }) as unknown as State;

/**
 * Fits synchronous work only: with a promise, the clock would stop before the work is done.
 */
function time(work: () => unknown): number {
  const startedAt = performance.now();
  work();
  return performance.now() - startedAt;
}

const selectUnsent = selectRoomOptimisticMessages('site');
/** One call, from the time of many. */
const timeSelector = (states: readonly State[]) =>
  time(() => {
    // The same selector serves all calls and both tasks, so whatever it remembers from one state
    // is there for the next.
    for (const state of states) selectUnsent(state);
  }) / states.length;

window.tasks = {
  convertRecords: () => time(() => toModularFolders(records, rootSection)),
  copyRecords: () => time(() => structuredClone(records)),
  convertMessages: () => time(() => normalizeMessages(messageSnapshots, 'ann')),
  copyMessages: () => time(() => structuredClone(messages)),
  // The states are built before the clock starts. All 1,000 are new objects around the same
  // entities.
  selectUnchanged: () => timeSelector(make(1000, () => makeState())),
  // Here each state gets its own copy of the entities. The content is equal but the object is not,
  // so a result remembered by identity can't be used again.
  selectChanged: () => timeSelector(make(10, () => makeState({ ...entities }))),
};
