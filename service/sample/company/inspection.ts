/*
 * Defines two checklist schemas, a safety inspection and a task list, and fills a room with sample
 * records that fit them. The table of chapters drives both sides: the schema turns it into
 * sections and column keys such as `fire-2`, and fillInspections rebuilds the same keys to write
 * its answers. Both fillers count their times back from `now`. A record has to be made before it
 * is edited, because makeRecord hands out the id that editRecord needs.
 */
import { colors, column, options, type SchemaElement, section, titleColumn } from '../../makers';
import type { Values } from '../../makers/properties';
import { day, hour, type Setting } from './setting';
import { type Address, spotOn } from './spots';
import type { StaffId } from './staff';

/**
 * The keys are what a record stores, as in `['fine']`. `bad` is also named in the condition inside
 * `question`; renamed in one place alone, the condition would no longer match.
 */
const states = {
  fine: ['In order', 'green'],
  bad: ['To be put right', 'red'],
  none: ['Not on this site', 'grey'],
} as const;

/** A question. Only a bad answer is asked for more. */
function question(key: string, name: string): SchemaElement[] {
  const isBad = {
    type: 'composite',
    operator: 'and',
    conditions: [
      { type: 'couple-record', columnKey: key, predicate: 'is', value: { columnType: 'select', value: ['bad'] } },
    ],
  } as const;
  // The key `fire-2` gives `fire-2`, `fire-2-note` and `fire-2-photos`. fillInspections spells out
  // the same suffixes, so both places have to change together.
  return [
    column(key, name, { type: 'select', allowColor: true, allowMultiple: false, options: options(states) }),
    column(`${key}-note`, 'What has to be done?', { type: 'longText' }, { condition: isBad }),
    column(
      `${key}-photos`,
      'Photos',
      { type: 'attachment', mode: 'gallery', photoQualityHD: false },
      { condition: isBad },
    ),
  ];
}

/**
 * The order counts: questions are numbered by position, and an inspection walks through the
 * chapters from top to bottom. Moving a question changes its column key and makes a Finding point
 * at another text.
 */
const chapters = {
  scaffolding: [
    'Scaffolding',
    [
      'Released, with its label at the ladder',
      'Boards complete and level',
      'Guard rails on all levels',
      'Anchors tight',
      'Nothing stored on it',
    ],
  ],
  height: ['Edges and openings', ['Slab edges secured', 'Shafts and openings covered', 'Ladders tied']],
  power: [
    'Electricity',
    [
      'Distribution boards closed',
      'Residual-current devices tested this month',
      'Cables off the ground',
      'Lighting on the stairs',
    ],
  ],
  fire: ['Fire protection', ['Extinguishers in date', 'Escape routes clear', 'Hot-work permits hang at the gate']],
  people: [
    'People',
    ['Helmets and boots worn', 'First-aid kit complete', 'First aider on site', 'Water and toilets clean'],
  ],
} as const;
type Chapter = keyof typeof chapters;
const chapterKeys = Object.keys(chapters) as Chapter[];

export const inspection = {
  name: 'Safety inspection',
  description: 'Every second week, on every site',
  icon: 'paste',
  type: 'custom',
  highlightedCheckbox: 'closed',
  elements: [
    titleColumn('Number', { type: 'shortText', automation: { behavior: 'autoIncrement', prefix: 'Inspection ' } }),
    column('date', 'Date', { type: 'date', displayTime: true }),
    column('inspector', 'Inspected by', { type: 'user', allowMultiple: true }),
    column('place', 'Where', { type: 'geolocation' }),
    ...chapterKeys.map((key) => {
      const [name, questions] = chapters[key];
      // Numbers start at 1, so the five scaffolding questions become `scaffolding-1` to
      // `scaffolding-5`, fifteen columns before the checkbox.
      const elements = questions.flatMap((text, at) => question(`${key}-${at + 1}`, text));
      const done = column(`${key}-done`, 'This part is checked', { type: 'checkbox', isLockingSection: true });
      return section(key, name, [...elements, done], { color: colors.silver });
    }),
    section('release', 'Release', [
      column('remarks', 'Remarks', { type: 'longText' }),
      column('signature', 'Signature of the site manager', { type: 'signature' }),
      column('closed', 'Inspection closed', { type: 'checkbox', isLockingSection: true }),
    ]),
  ],
} as const;

export const tasks = {
  name: 'Tasks',
  description: 'Whatever has to be done',
  icon: 'unchecked',
  type: 'checkbox',
  highlightedCheckbox: 'done',
  elements: [
    titleColumn('Task'),
    column('done', 'Done', { type: 'checkbox', mode: 'completion' }),
    column('assignee', 'For', { type: 'user', allowMultiple: true }),
  ],
} as const;

const beforeHandover = [
  'Clean the windows',
  'Oil the hinges',
  'Read the meters',
  'Label the fuses',
  'Hang the evacuation plans',
  'Test the intercom',
  'Adjust the front door',
  'Empty the skip',
  'Hand over the keys',
  'Take down the site sign',
];

/** What was found, by question: the first of the chapter is 1. */
type Finding = readonly [chapter: Chapter, question: number, note: string, scene: 'wiring' | 'site' | 'crack'];

const lastTime: readonly Finding[] = [['fire', 2, 'Pallets in the stairwell. Removed during the visit.', 'site']];
const thisTime: readonly Finding[] = [
  [
    'scaffolding',
    2,
    'Third level, north side: one board is cracked, one is missing.\nClosed off until Thursday.',
    'site',
  ],
  ['power', 1, 'Board on the second floor stands open, the lock is broken.', 'wiring'],
];

const quay: Address = ['Quai de la Deûle, Lille', 50.6355, 3.0522];

/** Two inspections: one closed and signed, one that somebody is in the middle of. */
export function fillInspections(roomId: string, schemaId: string, { make, media, now }: Setting): void {
  // `at` picks the photo and also its spot around the quay. The length of the scene's name is
  // added, so that scenes don't share their spots at once: 'site' with 0 asks for spot 4, 'wiring'
  // with 1 for spot 7. A signature gets no place.
  const pictureOf = (senderUserId: StaffId, createdAt: Date, scene: Finding[3] | 'signature', at: number) =>
    make.makeAttachment('image', {
      senderUserId,
      createdAt,
      original: media.photo(scene, at),
      geolocation: scene === 'signature' ? undefined : spotOn(quay, scene.length + at),
    });

  // Makes an empty record, fills in its head, then answers the visited chapters one after another,
  // 12 minutes apart. Findings in a chapter outside `visited` are skipped silently. The id is
  // returned so that the caller can go on editing.
  function inspect(startedAt: Date, by: StaffId, findings: readonly Finding[], visited: readonly Chapter[]): string {
    const { id } = make.makeRecord({ schemaId, roomId, createdBy: by, createdAt: startedAt, values: {} });
    const [description, latitude, longitude] = quay;
    const place = { coords: { latitude, longitude }, address: { description } };
    make.editRecord({ id, by, at: startedAt, values: { date: startedAt, inspector: [by, 'marco'], place } });
    for (const [at, chapter] of visited.entries()) {
      const answeredAt = new Date(startedAt.getTime() + (at + 1) * 0.2 * hour);
      const answers: Record<string, Values[string]> = {};
      // Everything starts as fine and the findings then overwrite their own keys; the other way
      // round, the bad answers would be lost. `question` counts from 0 here, but from 1 in a
      // Finding.
      for (const question of chapters[chapter][1].keys()) answers[`${chapter}-${question + 1}`] = ['fine'];
      for (const [index, [where, question, note, scene]] of findings.entries()) {
        if (where !== chapter) continue;
        const key = `${chapter}-${question}`;
        answers[key] = ['bad'];
        answers[`${key}-note`] = note;
        answers[`${key}-photos`] = [0, 1].map((look) => pictureOf(by, answeredAt, scene, index + look));
      }
      make.editRecord({ id, by, at: answeredAt, values: answers });
      // The last part is still open when somebody is in the middle of it.
      const isOver = at < visited.length - 1 || visited.length === chapterKeys.length;
      // A separate edit, so that the answers are in before the checkbox that is marked as locking
      // its section. With three of five chapters visited, the first two are ticked and `power`
      // stays open.
      if (isOver) make.editRecord({ id, by, at: answeredAt, values: { [`${chapter}-done`]: true } });
    }
    return id;
  }

  const before = new Date(now.getTime() - 14 * day);
  const closed = inspect(before, 'tom', lastTime, chapterKeys);
  // The fifth chapter is answered one hour after the start, so two hours keep the closing edits
  // last.
  const closedAt = new Date(before.getTime() + 2 * hour);
  const remarks = 'Tidy site. Next visit in two weeks.';
  make.editRecord({ id: closed, by: 'marco', at: closedAt, values: { remarks } });
  const signature = pictureOf('marco', closedAt, 'signature', 1);
  make.editRecord({ id: closed, by: 'marco', at: closedAt, values: { signature, closed: true } });
  // The third chapter is answered 36 minutes after the start, so nothing lies in the future.
  inspect(new Date(now.getTime() - 2 * hour), 'tom', thisTime, chapterKeys.slice(0, 3));
}

/** Half of them done. */
export function fillTasks(roomId: string, schemaId: string, { make, now }: Setting): void {
  const helpers: readonly StaffId[] = ['jonas', 'priya', 'marco', 'sofia'];
  for (const [at, title] of beforeHandover.entries()) {
    const createdAt = new Date(now.getTime() - 3 * day + at * 1000);
    const assignee = helpers[at % helpers.length] ?? 'marco';
    const { id } = make.makeRecord({
      schemaId,
      roomId,
      createdBy: 'marco',
      createdAt,
      values: { title, assignee: [assignee] },
    });
    // The first task is done 30 hours ago and the ninth 6 hours ago, both after their creation
    // three days back. From 25 entries on, the first would be done before it was made.
    const doneAt = new Date(now.getTime() - (beforeHandover.length - at) * 3 * hour);
    if (at % 2 === 0) make.editRecord({ id, by: assignee, at: doneAt, values: { done: true } });
  }
}
