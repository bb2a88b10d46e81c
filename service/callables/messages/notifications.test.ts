/*
 * Sets up a workspace in an in-memory database and checks who is notified of a message, and with
 * what words. openRoom makes the users, the room and their notification choices, and returns a
 * function that announces one message and gives back what was sent. Nothing leaves the process:
 * the outside world is replaced by a list that the assertions read.
 */
import { openDatabase } from '../../database';
import { createDocumentStore } from '../../documents/store';
import { typedDocuments } from '../../documents/typedDocuments';
import { createMakers } from '../../makers';
import type { OutsideWorld, Sent } from '../../outside/types';
import { announceMessage } from './notifications';

type Written = Parameters<typeof announceMessage>[2];

/** Ana writes to three people, of whom each wants to know something else. */
function openRoom(language = 'en-GB') {
  const documents = typedDocuments(createDocumentStore(openDatabase(':memory:')));
  const make = createMakers(documents);
  const { collection } = documents;
  make.makePool({ id: 'pool', language });
  // The last one, "elsewhere", belongs to the workspace but not to the room, so no expected list
  // below names them.
  for (const id of ['ana', 'all', 'mentioned', 'inherits', 'elsewhere']) {
    make.makeUser({ id, firstName: 'Our', lastName: id, pools: { pool: 'standard' } });
  }
  make.makeUser({ id: 'stranger' });
  make.makeRoom({ id: 'a room', poolId: 'pool', title: 'Site', memberIds: ['ana', 'all', 'mentioned', 'inherits'] });
  // The choice for this one room, which goes before the choice for the workspace.
  const choose = (userId: string, allowedNotificationSource: 'all' | 'only_mentions') =>
    collection('userRooms').update(`a room@${userId}`, { allowedNotificationSource });
  choose('all', 'all');
  choose('mentioned', 'only_mentions');
  // "all" shows that the room's choice wins over the workspace's. "inherits" has chosen nothing
  // for the room, so the workspace's "only_mentions" applies.
  for (const userId of ['all', 'inherits']) {
    collection('userPoolsProjection').update(`pool@${userId}`, { allowedNotificationSource: 'only_mentions' });
  }

  return (message: Partial<Written>) => {
    // Each call collects into its own list, so index 0 is the first notification of that very
    // message.
    const sent: Extract<Sent, { kind: 'notification' }>[] = [];
    const outside = { send: (item: (typeof sent)[number]) => sent.push(item) } as unknown as OutsideWorld;
    announceMessage({ documents, outside }, 'a message', {
      roomId: 'a room',
      senderId: 'ana',
      type: 'text',
      ...message,
    });
    return sent;
  };
}

const text = (content: string) => ({ type: 'text', content }) as const;
const mention = (userId: string) => ({ type: 'mention', userId }) as const;
const everyone = { type: 'mention-everyone' } as const;

// Each row gives what is written, who is told and the text shown. In the last one, "Our ana: "
// takes 9 characters and leaves 291 of 300 for the houses, each counted as one though it fills two
// UTF-16 units.
test.each<[string, Written['text'], string[], string]>([
  ['a plain text', [text('Hello')], ['all'], 'Our ana: Hello'],
  ['a mention', [mention('mentioned'), text(' look')], ['all', 'mentioned'], 'Our ana: @Our mentioned look'],
  ['a mention of a stranger', [mention('stranger')], ['all'], 'Our ana: @'],
  ['a mention of everyone', [everyone], ['all', 'mentioned', 'inherits'], 'Our ana: @everyone'],
  ['a mention of the writer', [mention('ana')], ['all'], 'Our ana: @Our ana'],
  ['a very long text', [text('🏠'.repeat(10_000))], ['all'], `Our ana: ${'🏠'.repeat(291)}…`],
])('%s reaches those who want to know of it', (_, written, userIds, shown) => {
  const sent = openRoom()({ text: written });
  // Both sides are sorted, as the order of sending doesn't matter here.
  expect(sent.map(({ userId }) => userId).sort()).toEqual(userIds.sort());
  expect(sent[0]).toMatchObject({
    title: 'Site',
    text: shown,
    data: { type: 'message', room_id: 'a room', link: 'conversations/a%20room' },
  });
});

test('a file without words is named in the language of the workspace', () => {
  const notify = openRoom('fr-FR');
  expect(notify({ type: 'audio' })[0]?.text).toBe('Our ana: Message vocal');
  // The caption takes the place of the kind's name, and the mention in it is translated too.
  expect(notify({ type: 'image', text: [text('Le mur, '), everyone] })[0]?.text).toBe('Our ana: Le mur, @toutlemonde');
});
