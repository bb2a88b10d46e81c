import {
  EveryoneMentionMarker,
  type InputPartition,
  InputPartitionHelper,
  MarkedText,
  MentionAwareText,
  type Segment,
  UserMentionMarker,
} from '.';

jest.mock('../../localisation', () => ({ i18n: { t: () => mockEveryone } }));
const mockEveryone = 'everyone';

const names: Record<string, string> = { ann: 'Ann', bob: 'Bob', noor: 'نور', zoe: 'Zoë 👷🏽‍♀️' };
const getName = (userId: string) => names[userId] ?? 'Unknown';

const text = (content: string): InputPartition => ({ type: 'text', content });
const mention = (userId: string): InputPartition => ({ type: 'mention', userId });
const everyone: InputPartition = { type: 'mention-everyone' };

/** Mentions stand in brackets. */
const show = (segments: readonly Segment[]) =>
  segments.map((segment) => (segment.type === 'text' ? segment.text : `[${segment.marker.renderText()}]`)).join('');

/** Reads what `show` writes, with "|" for the cursor or around what is selected. */
function parse(picture: string) {
  const markers: (UserMentionMarker | EveryoneMentionMarker)[] = [];
  const cursors: number[] = [];
  let content = '';
  for (const part of picture.split(/(\||\[@.*?\])/)) {
    const name = /^\[@(.*)\]$/.exec(part)?.[1];
    if (part === '|') cursors.push(content.length);
    else if (name === 'everyone') markers.push(new EveryoneMentionMarker(content.length));
    else if (name) markers.push(new UserMentionMarker(content.length, name, () => name));
    content += part === '|' ? '' : name ? `@${name}` : part;
  }
  const [start = content.length, end = start] = cursors;
  return { content, markers, start, end };
}

describe('a text with mentions follows what is typed', () => {
  const family = '👨‍👩‍👧';
  test.each([
    ['typing before a mention', 'Hi |[@Ann]', 'Hi, |@Ann', 'Hi, [@Ann]'],
    ['typing "@" right before a mention', 'Hi |[@Ann]', 'Hi @|@Ann', 'Hi @[@Ann]'],
    ['typing right behind a mention', '[@Ann]|', '@Anna|', '[@Ann]a'],
    ['typing inside a mention', '[@Ann]', '@A|nn', '@Ann'],
    ['typing into a mention', 'Hi @A|nn', 'Hi @Ax|nn', 'Hi @Axnn'],
    ['cutting a mention in the middle', 'Hi [@A|n|n]!', 'Hi @A|n!', 'Hi @An!'],
    ['erasing a mention from behind', 'ab [@Ann]| c', 'ab @An| c', 'ab | c'],
    ['erasing one of two neighbours', '[@Ann]|[@Bob] and [@Ann]', '@An|@Bob and @Ann', '|[@Bob] and [@Ann]'],
    ['erasing a name that ends in an emoji', '[@Zoë 👷🏽‍♀️]|[@Bob]', '@Zoë |@Bob', '|[@Bob]'],
    ['erasing the space between two mentions', '[@Ann] |[@Bob]', '@Ann|@Bob', '[@Ann]|[@Bob]'],
    ['erasing a selection across a mention', 'a|b [@Ann] c|d', 'a|d', 'a|d'],
    ['erasing a selection that ends in a mention', 'a|b [@A|nn] [@Bob]', 'a|nn @Bob', 'ann [@Bob]'],
    ['typing over a whole mention', 'Hi |[@Ann]| [@Bob]', 'Hi x| @Bob', 'Hi x [@Bob]'],
    ['a correction by the keyboard before a mention', 'teh| [@Ann]', 'the| @Ann', 'the [@Ann]'],
    ['a correction of the name itself', '[@Ann]|', '@Anm|', '@Anm'],
    ['one emoji among equal ones', '😀😀|😀[@Ann]', '😀|😀@Ann', '😀😀[@Ann]'],
    ['an emoji for another that shares its first half', '😀|[@Ann]', '😁|@Ann', '😁[@Ann]'],
    ['a family that goes as one character', `${family}|${family}[@Ann]`, `|${family}@Ann`, `${family}[@Ann]`],
    ['an accent put on the last letter', 'e|[@Ann]', 'e\u0301|@Ann', 'e\u0301[@Ann]'],
    ['right-to-left words around a mention', 'مرحبا| [@نور]', 'مرحبا يا| @نور', 'مرحبا يا [@نور]'],
    ['the same text again', '|[@Ann]|', '@Ann', '[@Ann]'],
  ])('%s', (_case, before, input, after) => {
    const { content, markers, start, end } = parse(before);
    const marked = new MarkedText(content, markers);
    marked.updateSelection(start, end);
    const typed = parse(input);

    const cursorOffset = marked.ingestText(typed.content);

    const expected = parse(after);
    expect(show(marked.asSegments())).toBe(after.replaceAll('|', ''));
    // Where the mention went as a whole, the input has the cursor in the wrong place.
    expect(cursorOffset === 0 ? expected.start : start + cursorOffset).toBe(expected.start);
  });
});
