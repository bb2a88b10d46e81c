/*
 * Checks how one stored message becomes what a given user sees, and how a list of them survives
 * bad documents. `read` fills in the fields that the messages share, so that each case states only
 * what sets it apart.
 */
import type { RawMessage } from '../raw';
import { normalizeMessage, normalizeMessages } from './messages';

const at = new Date('2027-03-01T08:00:00Z');
const time = { toDate: () => at };
const original = { filename: 'a', downloadUrl: 'http://127.0.0.1/file' };
const base = { roomId: 'site', senderId: 'anna', createdAt: time, updatedAt: time };

/** Documents may hold less than they should, or other things. */
const read = (data: object, currentUserId = 'anna') =>
  normalizeMessage('m', { ...base, ...data } as RawMessage, currentUserId);

// Unreadable attachments and documents are reported with a warning, which several cases here
// cause.
beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());

// The stored sending status is ignored: whatever has come from the back end is `persisted`. Times
// are converted at both levels, in the message and in its reactions.
test('a message as its sender and as others see it', () => {
  const stored = {
    type: 'text',
    text: [],
    sendingStatus: 'error',
    reactions: { bob: { emoji: '👍', reactedAt: time } },
    deletedAt: time,
    deletedBy: 'bob',
  };
  const message = {
    ...stored,
    id: 'm',
    roomId: 'site',
    senderId: 'anna',
    createdAt: at,
    updatedAt: at,
    deletedAt: at,
    reactions: { bob: { emoji: '👍', reactedAt: at } },
    sendingStatus: 'persisted',
    isReply: false,
  };
  expect(read(stored)).toEqual(message);
  // `isReply` depends on who is reading. The empty user id differs from the sender `anna`, so the
  // same document now counts as someone else's message.
  expect(read(stored, '')).toEqual({ ...message, isReply: true });
});

// An expected undefined means that the message as a whole is left out; an undefined attachment
// means that the message stays without its file. In the map row, a width of 640.9 is cut to 640
// and the missing height becomes 0.
test.each<[string, object, object | undefined]>([
  ['an edited text', { type: 'text', textModifiedAt: time }, { textModifiedAt: at, reactions: {} }],
  ['a photo', { type: 'image', attachment: { type: 'image', original } }, { attachment: { type: 'image' } }],
  ['an unknown file', { type: 'image', attachment: { type: 'hologram', original } }, { attachment: undefined }],
  ['a file without address', { type: 'video', attachment: { type: 'video' } }, { attachment: undefined }],
  ['a place', { type: 'geolocation' }, { thumbnail: undefined }],
  [
    'a place with a map',
    { type: 'geolocation', thumbnail: { width: 640.9, file: original } },
    { thumbnail: { size: { width: 640, height: 0 }, filename: 'a', downloadUrl: 'http://localhost/file' } },
  ],
  ['a log', { type: 'log', event: { type: 'folderCreated' } }, { type: 'log', event: { type: 'folderCreated' } }],
  ['an unknown log', { type: 'log', event: { type: 'fromTheFuture' } }, undefined],
  ['an empty log', { type: 'log' }, undefined],
  ['an unknown kind', { type: 'hologram' }, undefined],
])('%s', (_, data, expected) => {
  const message = read(data);
  if (expected) expect(message).toMatchObject(expected);
  else expect(message).toBeUndefined();
});

// Two ways of failing are mixed between good documents: `b` throws, `c` is of an unknown kind and
// quietly gives nothing.
test('one odd document does not hide the others', () => {
  const snapshots = [
    { id: 'a', data: () => ({ ...base, type: 'text', text: [] }) as RawMessage },
    {
      id: 'b',
      // The error comes from `data()` itself, before any normaliser runs, so the reader has to
      // call it inside its guarded step.
      data(): RawMessage {
        throw new Error('Unreadable');
      },
    },
    { id: 'c', data: () => ({ ...base, type: 'hologram' }) as unknown as RawMessage },
    { id: 'd', data: () => ({ ...base, type: 'text', text: [] }) as RawMessage },
  ];
  expect(Object.keys(normalizeMessages(snapshots, 'anna'))).toEqual(['a', 'd']);
});
