/*
 * Checks that mentions stay whole, move or dissolve as they should when a text around them is
 * edited, and that partitions survive the way to a marked text and back. Most cases are drawn as
 * pictures: `read` turns one into partitions and cursor offsets, and `show` draws the resulting
 * segments for comparison, without a cursor. The first tests drive `MarkedText` and the partition
 * helper directly; the last group drives `MentionAwareText` with its callbacks replaced by mocks.
 */
import {
  EveryoneMentionMarker,
  type InputPartition,
  InputPartitionHelper,
  MarkedText,
  MentionAwareText,
  type Segment,
  UserMentionMarker,
} from '.';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with "mock". The value is read when `t` is called, so a test can change it midway.
 */
let mockEveryone = 'everyone';
jest.mock('../../localisation', () => ({ i18n: { t: () => mockEveryone } }));

const text = (content: string): InputPartition => ({ type: 'text', content });
const mention = (userId: string): InputPartition => ({ type: 'mention', userId });
const everyone: InputPartition = { type: 'mention-everyone' };

/** Everybody is called by their id. */
const getName = (userId: string) => userId;

/** Mentions stand in brackets. */
const show = (segments: readonly Segment[]) =>
  segments.map((segment) => (segment.type === 'text' ? segment.text : `[${segment.marker.renderText()}]`)).join('');

/** Reads what `show` writes, with "|" for the cursor or around what is selected. */
function read(picture: string) {
  const partitions: InputPartition[] = [];
  const cursors: number[] = [];
  let length = 0;
  // The capturing group keeps the separators in the result. Empty pieces between them become empty
  // text partitions, which add nothing to the text.
  for (const part of picture.split(/(\||\[@.*?\])/)) {
    const name = /^\[@(.*)\]$/.exec(part)?.[1];
    if (part === '|') cursors.push(length);
    else partitions.push(name ? mention(name) : text(part));
    if (part !== '|') length += name ? name.length + 1 : part.length;
  }
  // One bar is a collapsed cursor, two are a selection, and none puts the cursor at 0.
  const [start = 0, end = start] = cursors;
  return { partitions, start, end };
}

/**
 * One visible symbol made of three emoji and two joiners, 8 units of string length.
 */
const family = '👨‍👩‍👧';

// Each row has the edit's name, the text with the selection before it, the whole new content of
// the field, and the expected picture. A bar in the last one means that the cursor has to be
// moved.
test.each([
  ['typing before a mention', 'Hi|[@Ann]', 'Hi, @Ann', 'Hi, [@Ann]'],
  ['typing "@" right before a mention', 'Hi |[@Ann]', 'Hi @@Ann', 'Hi @[@Ann]'],
  ['typing right behind a mention', '[@Ann]|', '@Anna', '[@Ann]a'],
  ['typing inside a mention', 'Hi [@Ann]', 'Hi @Axnn', 'Hi @Axnn'],
  ['cutting a mention in the middle', '[@Bob], @A|n|n!', '@Bob, @An!', '[@Bob], @An!'],
  ['erasing a mention from behind', 'ab [@Ann]| c', 'ab @An c', 'ab | c'],
  ['erasing one of several neighbours', '[@Ann]|[@Bob] [@Ann]', '@An@Bob @Ann', '|[@Bob] [@Ann]'],
  ['erasing a name that ends in an emoji', '[@Zoë 👷🏽‍♀️]|[@Bob]', '@Zoë @Bob', '|[@Bob]'],
  ['erasing the space between two mentions', '[@Ann] |[@Bob]', '@Ann@Bob', '[@Ann][@Bob]'],
  ['erasing a selection around a mention', 'a|b [@Ann] c|d', 'ad', 'ad'],
  ['erasing a selection that ends before a mention', 'a|b |[@Ann]', 'a@Ann', 'a[@Ann]'],
  ['typing over a whole mention', 'Hi |[@Ann]| [@Bob]', 'Hi x @Bob', 'Hi x [@Bob]'],
  ['a correction by the keyboard before a mention', 'teh| [@Ann]', 'the @Ann', 'the [@Ann]'],
  ['a correction of the name itself', 'Hi [@Ann]|', 'Hi @Anm', 'Hi @Anm'],
  ['erasing one of several equal emoji', '😀😀|😀[@Ann]', '😀😀@Ann', '😀😀[@Ann]'],
  ['an emoji for another that begins with the same half', '😀|[@Ann]', '😁@Ann', '😁[@Ann]'],
  ['erasing an emoji made of several', `${family}|${family}[@Ann]`, `${family}@Ann`, `${family}[@Ann]`],
  ['an accent put on a letter', 'e|[@Ann]', 'e\u0301@Ann', 'e\u0301[@Ann]'],
  ['words from right to left', 'مرحبا| [@نور]', 'مرحبا يا @نور', 'مرحبا يا [@نور]'],
  ['the same text again', '|[@Ann]|', '@Ann', '[@Ann]'],
])('mentions follow %s', (_edit, before, input, after) => {
  const { partitions, start, end } = read(before);
  const { text: content, markers } = InputPartitionHelper.getTextAndMarkersFromInputPartitions(partitions, getName);
  const marked = new MarkedText(content, markers);
  marked.updateSelection(start, end);

  const cursorOffset = marked.ingestText(input);

  expect(show(marked.asSegments())).toBe(after.replace('|', ''));
  expect(cursorOffset).toBe(after.includes('|') ? read(after).start - start : 0);
});

test('partitions become a text and come back from its segments', () => {
  const partitions = [text('Hi '), mention('نور'), everyone, text(' 👋🏽\n')];
  const { text: content, markers } = InputPartitionHelper.getTextAndMarkersFromInputPartitions(partitions, getName);
  const segments = new MarkedText(content, markers).asSegments();

  expect(content).toBe('Hi @نور@everyone 👋🏽\n');
  // The number in a text's id isn't its place in the list: the last segment has index 3 but is
  // "text-2", after two mentions.
  expect(segments.map(({ id }) => id)).toEqual(['text-0', markers[0]?.id, markers[1]?.id, 'text-2']);
  expect(InputPartitionHelper.segmentsToInputPartitions(segments)).toEqual(partitions);
  // The word for everyone is looked up when the text is rendered, so a change of language shows
  // without new partitions.
  mockEveryone = 'toutlemonde';
  expect(InputPartitionHelper.inputPartitionsToText([everyone], getName)).toBe('@toutlemonde');
  mockEveryone = 'everyone';
});

test('a name that changes while somebody writes takes no words along', () => {
  let name = 'Non recognized user';
  const marked = new MarkedText();
  marked.addMarker(new UserMentionMarker(0, 'ann', () => name));
  marked.addTextAtIndex(' come here', marked.asText().length);
  // The mention shrinks from 20 characters to 4. With its old length it would reach over the words
  // behind it.
  name = 'Ann';
  marked.ingestText(`${marked.asText()}!`);
  expect(InputPartitionHelper.segmentsToInputPartitions(marked.asSegments())).toEqual([
    mention('ann'),
    text(' come here!'),
  ]);
});

// Blank partitions at the ends go entirely, and a text next to a mention keeps its space on that
// side. In the last row one text remains, so it is trimmed on both sides.
test.each<[InputPartition[], InputPartition[]]>([
  [
    [text('  '), mention('ann'), text(' a ')],
    [mention('ann'), text(' a')],
  ],
  [[text(' '), text('\n')], []],
  [
    [mention('ann'), text(' '), everyone],
    [mention('ann'), text(' '), everyone],
  ],
  [[text('\u00a0\n'), text(' a\n\nb '), text(' ')], [text('a\n\nb')]],
])('trimming %j', (partitions, trimmed) => {
  expect(InputPartitionHelper.trimInputPartitions(partitions)).toEqual(trimmed);
});

// A lone space isn't empty here although trimming removes it, so the order of the two calls
// matters.
test.each<[InputPartition[] | undefined, boolean]>([
  [undefined, true],
  [[], true],
  [[text(''), text('')], true],
  [[text(' ')], false],
  [[everyone], false],
])('%j is empty: %s', (partitions, isEmpty) => {
  expect(InputPartitionHelper.isEmpty(partitions)).toBe(isEmpty);
});

test('a mention put into another makes that one plain text, and moves those behind', () => {
  const { text: content, markers } = InputPartitionHelper.getTextAndMarkersFromInputPartitions(
    [mention('Ann'), mention('Bob')],
    getName,
  );
  const marked = new MarkedText(content, markers);
  marked.addMarker(new EveryoneMentionMarker(2));
  expect(show(marked.asSegments())).toBe('@A[@everyone]nn[@Bob]');
});

describe('an input in which people can be mentioned', () => {
  function open(picture: string) {
    const { partitions, start, end } = read(picture);
    const input = MentionAwareText.fromInputPartition(jest.fn(), partitions, getName);
    const calls = { placeCursor: jest.fn(), showMentions: jest.fn(), hideMentions: jest.fn() };
    // The mocks have to be in place first, since updating the selection already calls them.
    Object.assign(input, calls).updateSelection({ start, end });
    return { input, ...calls };
  }

  // A search needs an "@" at the start or behind a blank, a bracket or an emoji, but not behind a
  // letter. It runs up to the cursor, and a blank ends it.
  test.each([
    ['@|', ''],
    ['Hi @an|n', 'an'],
    ['Hi\n@نو|', 'نو'],
    ['(@|', ''],
    ['👷🏽@zo|', 'zo'],
    ['ann@site|', undefined],
    ['Hi @ann |', undefined],
    ['[@A|nn]', undefined],
    ['Hi [@Ann]|', undefined],
  ])('at "%s" it looks for "%s"', (picture, query) => {
    const { showMentions, hideMentions } = open(picture);
    // An empty query still opens the suggestions, so it is told apart from `undefined`.
    expect(showMentions.mock.calls).toEqual(query === undefined ? [] : [[query]]);
    expect(hideMentions).toHaveBeenCalledTimes(query === undefined ? 1 : 0);
  });

  // What was typed of the name is replaced. A space follows the mention unless one is already
  // there, and the cursor lands behind the added space: 8 in the first row, 7 in the second.
  test.each([
    ['Hi @an|', 'Hi [@Ann] |'],
    ['Hi @an| and [@Bob]', 'Hi [@Ann]| and [@Bob]'],
    ['Hi |[@Bob]', 'Hi [@Ann] |[@Bob]'],
  ])('picking Ann at "%s" gives "%s"', (picture, after) => {
    const { input, placeCursor } = open(picture);
    input.insertMentionAtIndex({ type: 'user', id: 'Ann' }, input.getCursor());
    expect(show(input.getSegments())).toBe(after.replace('|', ''));
    expect(placeCursor).toHaveBeenCalledWith(read(after).start);
  });

  test('the cursor goes where an erased mention stood', () => {
    const { input, placeCursor } = open('ab [@Ann]|');
    input.ingestText('ab @An');
    expect(placeCursor).toHaveBeenCalledWith(3);
  });

  test('suggests at once, also for a keyboard that reports no cursor', () => {
    const { input, showMentions } = open('Hi|');
    // No selection update comes in between, so the query has to follow from the edit itself.
    input.ingestText('Hi @a');
    expect(showMentions).toHaveBeenCalledWith('a');
  });

  test.each([
    ['typed behind it', 'Hi [@Ann]|', ['Hi @Ann!'], '!'],
    ['typed where its writer has corrected it', 'Hi| [@Ann]', ['HiO @Ann', 'HiOn @Ann'], 'On'],
    ['corrected by the keyboard', 'helo|', ['hello'], ''],
  ])('what was sent leaves the input a moment later, with what was %s since', (_edit, sent, inputs, left) => {
    // Has to come before `clear`, whose effect waits for a timer.
    jest.useFakeTimers();
    const { input } = open(sent);
    const sentText = input.getText();
    input.clear();
    // Nothing has left yet: edits that arrive until the timer fires still contain the sent text.
    expect(input.getText()).toBe(sentText);
    for (const text of inputs) input.ingestText(text);
    jest.advanceTimersByTime(1);
    expect(show(input.getSegments())).toBe(left);
    jest.useRealTimers();
  });
});
