/*
 * Starts a whole service on a temporary folder, signs in six people and sends them through the
 * message calls over HTTP. Answers are compared with what is then stored: messages, the card of a
 * room in each member's list, views, files and notifications. Service, makers and callers are
 * shared by all tests and set up once, so tests keep apart by opening rooms of their own. Within a
 * test the order of calls matters, since most build on what the previous one stored.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { strFromU8, unzipSync } from 'fflate';
import sharp from 'sharp';
import { type Caller, signIn } from '../../../testing/caller';
import { eventually } from '../../../testing/eventually';
import { idOf, typedDocuments } from '../../documents/typedDocuments';
import { createMakers, type Makers } from '../../makers';
import { type Service, startService } from '../../service';

const dataFolder = mkdtempSync(join(tmpdir(), 'messages-'));
const callers: Record<string, Caller> = {};
let service: Service;
let make: Makers;

/**
 * A function, not a constant, because the service exists only once beforeAll has run.
 */
const stored = () => typedDocuments(service.documents);
/**
 * Oldest first, so at(-1) is the newest. Removed messages are included: they stay as marks, and
 * several tests count them.
 */
const messagesIn = (roomId: string) =>
  stored()
    .collection('messages-projection-2n')
    .find({ equal: { roomId }, orderBy: [{ field: ['createdAt'], descending: false }] })
    .map((message) => ({ id: idOf(message), ...message.fields }));
const cardOf = (roomId: string, userId: string) =>
  stored().collection('roomCard-1n').get(`${roomId}@${userId}`)?.fields;
const viewOf = (roomId: string, userId: string) => stored().collection('userRooms').get(`${roomId}@${userId}`)?.fields;
const callerOf = (who: string) => callers[who] as Caller;
/**
 * Puts the version before the name. Calls without a version, such as those of the superadmin, have
 * to go through callerOf directly.
 */
const call = (who: string, name: string, payload: object) => callerOf(who).call(`v69-${name}`, payload);
const words = (content: string) => [{ type: 'text', content }] as const;

/**
 * Gives each room its own id, and serves one test as a latitude too, so it must grow with every
 * room opened.
 */
let count = 0;
/** Ann and Ben are in it. Their colleagues could see it, and the stranger can't. */
function openRoom(visibility: 'pool' | 'private' = 'pool', memberIds: [string, ...string[]] = ['ann', 'ben']) {
  count += 1;
  return make.makeRoom({ id: `room-${count}`, poolId: 'pool', memberIds, visibility }).id;
}

beforeAll(async () => {
  // Port 0 lets the system pick a free one; service.url tells which it was.
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  make = createMakers(typedDocuments(service.documents), { startAt: new Date() });
  make.makePool({ id: 'pool' });
  make.makePool({ id: 'elsewhere' });
  make.makeUser({ id: 'ann', username: 'Ann', pools: { pool: 'standard' } });
  make.makeUser({ id: 'ben', username: 'Ben', pools: { pool: 'external' } });
  make.makeUser({ id: 'owner', pools: { pool: 'owner' } });
  make.makeUser({ id: 'stranger', pools: { elsewhere: 'owner' } });
  make.makeUser({ id: 'support', superRole: 'administrator' });
  make.makeUser({ id: 'former', pools: { pool: 'standard' } });
  // He was made a member of the pool and is now marked as gone. Rooms may still list him, which
  // lets a test show that being listed there isn't enough.
  stored().collection('poolMemberPreview-1n').update('pool@former', { isCurrentMember: false });
  for (const userId of ['ann', 'ben', 'owner', 'stranger', 'support', 'former']) {
    service.identity.createAccount({ userId });
    callers[userId] = await signIn(service.url, service.identity.createCustomToken(userId));
  }
});
afterAll(async () => {
  // The service is closed first, so that it no longer works in the folder when that is deleted.
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

test('in a large room a message reaches everybody, though only its sender at once', async () => {
  const memberIds = Array.from({ length: 30 }, (_, number) => `member-${number}`);
  for (const id of memberIds) make.makeUser({ id, pools: { pool: 'standard' } });
  const roomId = openRoom('pool', ['ann', ...memberIds]);
  for (const content of ['Hello', 'Goodbye']) {
    await call('ann', 'addTextMessage', { roomId, optimisticId: content, text: words(content) });
    // Read straight after the answer, without waiting: the sender's own card must be up to date by
    // then.
    expect(cardOf(roomId, 'ann')).toMatchObject({ lastMessageInfo: { text: content }, unread: false });
  }
  // The other cards and the notifications are worked off in the background. Both queues have to be
  // empty before the members' cards can be compared, or the test would depend on speed.
  await eventually(() => {
    const { collection } = stored();
    expect([...collection('outdatedRooms').find(), ...collection('unannouncedMessages').find()]).toEqual([]);
  });
  for (const userId of memberIds) {
    expect(cardOf(roomId, userId)).toMatchObject({ lastMessageInfo: { text: 'Goodbye' }, unread: true });
  }
  // Thirty members and two messages make 60 notifications. They are compared as sets because their
  // order among the members doesn't matter.
  const notified = service.outside
    .list('notification', 60)
    .map((sent) => sent.kind === 'notification' && `${sent.userId} ${sent.text}`);
  expect(new Set(notified)).toEqual(
    new Set(memberIds.flatMap((userId) => [`${userId} Ann: Hello`, `${userId} Ann: Goodbye`])),
  );
});

test('a message is there once, however often it is sent, and its readers learn of it once', async () => {
  const roomId = openRoom();
  // Archived beforehand, so that the card below shows that a new message brings the room back.
  stored().collection('userRooms').update(`${roomId}@ben`, { isArchived: true });
  const text = [...words('Look, '), { type: 'mention', userId: 'ben' }];
  const send = (who: string) => call(who, 'addTextMessage', { roomId, optimisticId: 'a', text });
  // Three equal calls run at the same time. Each has to be answered with 200, though only one
  // message and one notification may come of them.
  const answers = await Promise.all([send('ann'), send('ann'), send('ann')]);
  expect(answers.map((answer) => answer.status)).toEqual([200, 200, 200]);

  const messages = messagesIn(roomId);
  expect(messages).toMatchObject([{ type: 'text', text, senderId: 'ann', optimisticId: 'a' }]);
  const lastMessageInfo = { id: messages[0]?.id, text: 'Look, @Ben', senderId: 'ann' };
  expect(cardOf(roomId, 'ben')).toMatchObject({ unread: true, archived: false, lastMessageInfo });
  expect(cardOf(roomId, 'ann')).toMatchObject({ unread: false, lastEventAt: messages[0]?.createdAt });
  const told = service.outside.list('notification').filter((sent) => 'data' in sent && sent.data.room_id === roomId);
  expect(told).toMatchObject([{ userId: 'ben', text: 'Ann: Look, @Ben' }]);

  // The same optimisticId from another sender is another message, so there are two now.
  await send('ben');
  expect(messagesIn(roomId)).toHaveLength(2);
});

// Ben is a member, the owner isn't but sees rooms open to the pool, and support gets in through
// the superRole. The former colleague is refused although the room lists him. Those kept out get
// 404 rather than 403.
test.each([
  ['ben', 'private', 200],
  ['owner', 'pool', 200],
  ['owner', 'private', 404],
  ['support', 'private', 200],
  ['stranger', 'pool', 404],
  ['former', 'private', 404],
] as const)('%s writing in a %s room is answered %i', async (who, visibility, status) => {
  const roomId = openRoom(visibility, ['ann', 'ben', 'former']);
  const { id: messageId } = make.makeMessage({ roomId, senderId: 'ann' });
  const picture = new FormData();
  picture.append('data', JSON.stringify({ roomId, optimisticId: 'b' }));
  picture.append('wall.png', new Blob([]), 'wall.png');
  // A latitude that differs from case to case gives each its own map file. For the seventh room it
  // is maps/7,0.jpg, so a file drawn for an earlier case can't pass for this one.
  const geolocation = { coords: { latitude: count, longitude: 0 } };
  const calls = [
    ['addTextMessage', { roomId, optimisticId: 'a', text: words('Hello') }],
    ['sendOneshotImage', picture],
    ['addGeolocationMessage', { roomId, optimisticId: 'c', geolocation }],
    ['createFileMessageUploadPath', { roomId, filename: 'plan.pdf' }],
    ['reactToMessage', { roomId, messageId, emoji: '👍' }],
    ['searchMessagesInRoom', { roomId, search: 'hello' }],
  ] as const;
  for (const [name, payload] of calls) expect(await call(who, name, payload)).toMatchObject({ status });
  // One message was made beforehand, and text, picture and place add three. The upload path, the
  // reaction and the search add none, which makes 4; whoever is refused leaves it at 1.
  expect(messagesIn(roomId)).toHaveLength(status === 200 ? 4 : 1);
  expect(service.files.exists(`maps/${count},0.jpg`)).toBe(status === 200);
});

test('a long text is whole in its room and short on the cards of all members', async () => {
  const roomId = openRoom();
  // Exactly the longest text that is taken: the table below has one letter more refused. The room
  // keeps all 50,000, while a card, which exists once for each member, gets 301 characters.
  const content = 'x'.repeat(50_000);
  expect(await call('ann', 'addTextMessage', { roomId, optimisticId: 'a', text: words(content) })).toEqual({
    status: 200,
  });
  expect(messagesIn(roomId)).toMatchObject([{ text: words(content) }]);
  expect(cardOf(roomId, 'ben')?.lastMessageInfo?.text).toHaveLength(301);
});

// Each row spoils one thing in a call that also gets a valid room and optimisticId, so the 400 is
// due to that one thing.
test.each<[string, string, object]>([
  ['a text of a book', 'addTextMessage', { text: words('x'.repeat(50_001)) }],
  ['thousands of mentions', 'addTextMessage', { text: Array(5000).fill({ type: 'mention', userId: 'ben' }) }],
  ['a mention of another document', 'addTextMessage', { text: [{ type: 'mention', userId: 'ben/secrets/a' }] }],
  ['a place on no map', 'addGeolocationMessage', { geolocation: { coords: { latitude: 1e300, longitude: 0 } } }],
  ['thousands of files', 'createFolderUploadPaths', { filenames: Array(5000).fill('a.jpg') }],
])('%s is refused', async (_, name, payload) => {
  expect(await call('ann', name, { roomId: openRoom(), optimisticId: 'a', ...payload })).toMatchObject({ status: 400 });
});

describe('files', () => {
  // Sending a file takes two steps: ask for a path in the room, then put the bytes at the address
  // that came with it. What is returned fits as content of the calls that make the message, with
  // the filename serving as optimisticId too.
  const upload = async (roomId: string, filename: string, content: Buffer) => {
    const answer = await call('ann', 'createFileMessageUploadPath', { roomId, filename });
    const { storagePath, uploadUrl } = answer.result as { storagePath: string; uploadUrl: string };
    await fetch(uploadUrl, { method: 'PUT', body: content as BodyInit });
    return { filename, storagePath, optimisticId: filename };
  };
  // Uploads the same PNG under whatever name is given, and returns the new message with the
  // address of its file. It relies on the message being the newest in its room.
  const send = async (roomId: string, filename: string) => {
    await call('ann', 'addFileMessageAtomically', {
      roomId,
      content: await upload(roomId, filename, await drawPicture()),
    });
    const message = messagesIn(roomId).at(-1);
    const address = String(message && 'attachment' in message && message.attachment.original.downloadUrl);
    return { id: message?.id, address };
  };
  const drawPicture = () =>
    sharp({ create: { width: 30, height: 20, channels: 3, background: 'red' } })
      .png()
      .toBuffer();
  const coords = { latitude: 45.76, longitude: 4.84 };

  // All five files hold the same PNG bytes, so the type follows from name and call, not from the
  // content. The recording note.m4a is a document when sent as a file and audio when sent as such.
  // Coordinates go in as coords and come back inside geolocation.
  test.each([
    ['wall.png', 'addFileMessageAtomically', 'image', { geolocation: { coords }, caption: words('Wall') }],
    ['crane.mp4', 'addFileMessageAtomically', 'video', { geolocation: { coords }, caption: words('Wall') }],
    ['plan.pdf', 'addFileMessageAtomically', 'document', {}],
    ['note.m4a', 'addFileMessageAtomically', 'document', {}],
    ['note.m4a', 'addAudioMessageAtomically', 'audio', {}],
  ])('%s sent by %s is a message of type %s', async (filename, name, type, described) => {
    const roomId = openRoom();
    const content = await upload(roomId, filename, await drawPicture());
    const payload = { roomId, content: { ...content, caption: words('Wall'), coords } };
    expect(await call('ann', name, payload)).toMatchObject({ status: 200 });
    const [message] = messagesIn(roomId);
    expect(message).toMatchObject({ type, optimisticId: filename, attachment: { type, original: { filename } } });
    expect(message).toMatchObject({ attachment: described });
    const inGallery = stored()
      .collection('miniMediasProjection-1n')
      .get(message?.id ?? '')?.fields;
    // Pictures and documents are listed in this collection; a video or a recording has no entry.
    expect(inGallery?.type).toBe(type === 'image' || type === 'document' ? type : undefined);
  });

  test('one that came for another room is not taken', async () => {
    // The two calls of openRoom make two rooms: the path was given out for the first, and the
    // message is meant for the second.
    const content = await upload(openRoom(), 'plan.pdf', Buffer.from('secret'));
    const payload = { roomId: openRoom(), content };
    expect(await call('ann', 'addFileMessageAtomically', payload)).toMatchObject({ status: 404 });
  });

  test('a place arrives also without a picture', async () => {
    const roomId = openRoom();
    jest.spyOn(console, 'error').mockImplementationOnce(() => {});
    // Both mocks hold for one call only, so later tests draw maps again. The one on console.error
    // keeps the expected failure out of the test's output.
    jest.spyOn(service.maps, 'drawPicture').mockRejectedValueOnce(new Error('no map'));
    const geolocation = { coords: { latitude: 10, longitude: 20 } };
    const answer = await call('ann', 'addGeolocationMessage', { roomId, optimisticId: 'a', geolocation });
    expect([answer.status, messagesIn(roomId)]).toMatchObject([200, [{ type: 'geolocation', geolocation }]]);
    // Colleagues read in their list where it is.
    expect(cardOf(roomId, 'ben')).toMatchObject({ lastMessageInfo: { text: '10.00000, 20.00000' } });
  });

  test('a small picture comes with its message, a place gets a picture, and both can be forwarded', async () => {
    const [roomId, destRoomId] = [openRoom(), openRoom()];
    const form = new FormData();
    form.append('data', JSON.stringify({ roomId, optimisticId: 'a', caption: words('Wall') }));
    form.append('wall.png', new Blob([(await drawPicture()) as BlobPart]), 'wall.png');
    expect(await call('ann', 'sendOneshotImage', form)).toMatchObject({ status: 200 });
    await call('ann', 'addGeolocationMessage', { roomId, optimisticId: 'b', geolocation: { coords } });
    const [picture, place] = messagesIn(roomId);
    expect(picture).toMatchObject({ attachment: { original: { size: { width: 30, height: 20 } } } });
    // The type has to be checked before thumbnail can be read. If there were none, the empty
    // address would make fetch fail, and with it the test.
    const thumbnail = place?.type === 'geolocation' ? place.thumbnail : undefined;
    expect((await fetch(thumbnail?.file.downloadUrl ?? '')).headers.get('content-type')).toBe('image/jpeg');

    for (const { id: messageId } of messagesIn(roomId)) {
      // The id of the original serves as optimisticId, so the two forwarded messages can't be
      // taken for one sent twice.
      const target = { destRoomId, optimisticId: messageId, preserveCaptions: false };
      await call('ben', 'forwardMessageInRoom', { roomId, messageId, ...target });
    }
    // Ann stays named as the one it came from, while the sender of the new message is Ben.
    const forwarded = { by: 'ann', from: roomId };
    expect(messagesIn(destRoomId)).toMatchObject([
      { type: 'image', senderId: 'ben', forwarded },
      { type: 'geolocation', thumbnail, forwarded },
    ]);
    expect(messagesIn(destRoomId)[0]).not.toHaveProperty('attachment.caption');
  });

  test('one is gone with the last message that shows it, and with its room', async () => {
    // The forwarded message refers to a file that was uploaded once. When Ann removes hers, the
    // address in Ben's still answers with 200; after Ben removes his as well, it answers with 404.
    // Deleting a whole room has to take its files along too.
    const [roomId, destRoomId] = [openRoom(), openRoom()];
    const { id: messageId } = await send(roomId, 'wall.png');
    await call('ben', 'forwardMessageInRoom', {
      roomId,
      messageId,
      destRoomId,
      optimisticId: 'a',
      preserveCaptions: true,
    });
    const [forwarded] = messagesIn(destRoomId);
    const address = String(forwarded && 'attachment' in forwarded && forwarded.attachment.original.downloadUrl);
    const read = async (url: string) => (await fetch(url)).status;
    await call('ann', 'removeMessage', { messageId });
    expect(await read(address)).toBe(200);
    await call('ben', 'removeMessage', { messageId: forwarded?.id });
    expect(await read(address)).toBe(404);

    const inRoom = await send(roomId, 'plan.pdf');
    await call('owner', 'deleteRoom', { roomId });
    expect(await read(inRoom.address)).toBe(404);
  });

  test('whoever lost the answer learns that their file has left, also when it was taken back since', async () => {
    const [roomId, destRoomId] = [openRoom(), openRoom()];
    const content = await upload(roomId, 'plan.pdf', Buffer.from('plan'));
    const addFile = () => call('ann', 'addFileMessageAtomically', { roomId, content });
    await addFile();
    const messageId = messagesIn(roomId)[0]?.id;
    const target = { destRoomId, optimisticId: 'a', preserveCaptions: true };
    const forward = () => call('ben', 'forwardMessageInRoom', { roomId, messageId, ...target });
    await forward();
    await call('ben', 'removeMessage', { messageId: messagesIn(destRoomId)[0]?.id });
    await call('ann', 'removeMessage', { messageId });
    // Both calls are repeated with their old optimisticId after the messages were removed. They
    // succeed, yet each room still holds just its one mark: a repeat neither fails nor brings back
    // what was taken away.
    expect([await addFile(), await forward()]).toMatchObject([{ status: 200 }, { status: 200 }]);
    expect([messagesIn(roomId), messagesIn(destRoomId)]).toMatchObject([
      [{ deletedBy: 'ann' }],
      [{ deletedBy: 'ben' }],
    ]);
  });

  test('a drawing is not opened to be measured', async () => {
    // The drawing states its own width and height, so a missing size shows that nobody read them.
    // The name words hides the helper of the same name in this test.
    const words = `<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>`;
    const roomId = openRoom();
    const content = await upload(roomId, 'drawing.svg', Buffer.from(words));
    expect(await call('ann', 'addFileMessageAtomically', { roomId, content })).toMatchObject({ status: 200 });
    expect(messagesIn(roomId)[0]).not.toHaveProperty('attachment.original.size');
  });
});

/**
 * Days of 24 hours against a limit of 25: at 0 days a message is recent, at 2 days, or 48 hours,
 * it isn't. Ann then loses text and removal, but not the transcription, which has no limit. The
 * owner may put right a caption and remove a message, never change Ann's text. A caption for Ann's
 * own text passes the rights and fails on the type, hence 404.
 */
const day = 24 * 60 * 60 * 1000;
test.each([
  ['ann', 0, 'editMessageText', 'text', 200],
  ['ann', 2, 'editMessageText', 'text', 403],
  ['owner', 0, 'editMessageText', 'text', 403],
  ['ann', 0, 'editMessageCaption', 'image', 200],
  ['owner', 2, 'editMessageCaption', 'image', 200],
  ['ben', 0, 'editMessageCaption', 'image', 403],
  ['ann', 0, 'editMessageCaption', 'text', 404],
  ['ann', 2, 'editMessageTranscription', 'audio', 200],
  ['ben', 0, 'editMessageTranscription', 'audio', 403],
  ['ann', 0, 'removeMessage', 'text', 200],
  ['ann', 2, 'removeMessage', 'text', 403],
  ['ben', 0, 'removeMessage', 'text', 403],
  ['owner', 2, 'removeMessage', 'text', 200],
] as const)('%s, %i days after Ann wrote it: %s of her %s is answered %i', async (who, days, name, type, status) => {
  const roomId = openRoom();
  const createdAt = new Date(Date.now() - days * day);
  // One second older than the message under test, so that after a removal the card has something
  // to fall back on.
  make.makeMessage({ roomId, text: 'Before', createdAt: new Date(createdAt.getTime() - 1000) });
  const { id: messageId } = make.makeMessage({ roomId, type, senderId: 'ann', createdAt });
  const text = words('Changed');
  // One payload serves all four calls: each schema picks the fields it names, and zod drops the
  // rest.
  const answer = await call(who, name, { roomId, messageId, text, caption: text, transcription: text });
  expect(answer).toMatchObject({ status });
  const message = messagesIn(roomId).at(-1);
  // A message never changed may lack updatedAt; createdAt then stands in and the comparison is
  // false. So a refused call must not have touched the message.
  expect((message?.updatedAt ?? createdAt) > createdAt).toBe(status === 200);
  const shown = cardOf(roomId, 'ben')?.lastMessageInfo?.text;
  if (status === 200) expect(shown).toBe(name === 'removeMessage' ? 'Before' : 'Changed');
});

test('everybody has one reaction on a message', async () => {
  const roomId = openRoom();
  const { id: messageId } = make.makeMessage({ roomId });
  // Ann changes from 👍 to 🎉, and then her late request to take back 👍 arrives. It no longer fits
  // what is stored and is ignored, whereas Ben's does fit and leaves no key of his behind.
  const react = (who: string, name: string, emoji: string) => call(who, name, { roomId, messageId, emoji });
  await react('ann', 'reactToMessage', '👍');
  await react('ben', 'reactToMessage', '👍');
  await react('ann', 'reactToMessage', '🎉');
  await react('ben', 'unreactToMessage', '👍');
  await react('ann', 'unreactToMessage', '👍');
  const [message] = messagesIn(roomId);
  expect(message).toMatchObject({ reactions: { ann: { emoji: '🎉', reactedAt: expect.any(Date) } } });
  expect(message).not.toHaveProperty('reactions.ben');
});

test('reading goes forward only, until the room is marked as unread', async () => {
  const roomId = openRoom();
  const [first, second] = make.makeMessages(roomId, [{ senderId: 'ann' }, { senderId: 'ann' }]);
  const read = (message?: { id: string }) => call('ben', 'acknowledgeReading', { roomId, messageId: message?.id });
  await read(second);
  // Arrives late and is older than what Ben has read, so his view must stay at the second message.
  await read(first);
  expect(viewOf(roomId, 'ben')).toMatchObject({ lastReadMessageId: second?.id });
  expect(cardOf(roomId, 'ben')?.unread).toBe(false);

  await call('ben', 'markRoomAsUnread', { roomId });
  expect(cardOf(roomId, 'ben')?.unread).toBe(true);
  // The same message as before isn't newer, but the room is marked as unread, so the call still
  // has to write and lift the mark.
  await read(second);
  expect(viewOf(roomId, 'ben')).toMatchObject({ lastReadMessageId: second?.id, isMarkedUnread: false });
  // The owner can see this room but isn't a member and has no view of it to change.
  expect(await call('owner', 'acknowledgeReading', { roomId, messageId: first?.id })).toMatchObject({ status: 404 });
});

test('whoever writes to a room from elsewhere has not read by that what others said there', async () => {
  const roomId = openRoom();
  // The text doubles as optimisticId, so each must differ from the sender's others in the room.
  const write = (who: string, optimisticId: string) =>
    call(who, 'addTextMessage', { roomId, optimisticId, text: words(optimisticId) });
  const isUnread = () => cardOf(roomId, 'ben')?.unread;
  await write('ben', 'I come');
  expect(isUnread()).toBe(false);
  await write('ann', 'Bring a ladder');
  await write('ben', 'I am there');
  // Two in a row, because the second follows a message of Ben's own. Ann's question before them
  // still counts as unread.
  await write('ben', 'And now?');
  expect(isUnread()).toBe(true);
  const question = messagesIn(roomId).find(({ senderId }) => senderId === 'ann');
  // Reading Ann's question is enough, though two messages came after it: they are Ben's own.
  await call('ben', 'acknowledgeReading', { roomId, messageId: question?.id });
  expect(isUnread()).toBe(false);
  await write('ben', 'I see');
  expect(isUnread()).toBe(false);
});

// On the right stand the short ids of the messages expected, in order, each with the words as they
// are written there. Case, accents and ligatures don't matter: "coeur" finds "Cœur". All words
// must occur, so "ÉCLUSE  nord" finds only the message with both. Signs such as %, quotes and *
// are plain text, and a blank search finds nothing.
test.each<[string, Record<string, string[]>]>([
  ['ecluse', { plan: ['ecluse'], both: ['écluse'], one: ['écluse'] }],
  ['ÉCLUSE  nord', { both: ['écluse', 'nord'] }],
  ['q', { percent: ['q'] }],
  ['%', { percent: ['%'] }],
  ['👷🏽', { emoji: ['👷🏽'] }],
  ['coeur', { emoji: ['Cœur'] }],
  ['place du', { place: ['Place', 'du'] }],
  ['nothing', {}],
  ['cluseecl', {}],
  ['" OR *', {}],
  [' ', {}],
])('a search for "%s" finds %j, newest first', async (search, found) => {
  const roomId = openRoom();
  // The room is part of the id because every case makes the same seven messages again.
  const idOfMessage = (id: string) => `${roomId}-${id}`;
  const address = { description: 'Place du Marché 4' };
  const attachment = { original: { filename: 'ecluse.pdf', downloadUrl: '' } };
  // Later entries count as newer, so "ecluse" yields plan, both, one. The words are spread over
  // text, filename and address, and the removed message would match if it were still searched.
  make.makeMessages(roomId, [
    { id: idOfMessage('one'), text: 'À l’écluse, demain' },
    { id: idOfMessage('percent'), text: 'Séché à 80 %, jusqu’au toit' },
    { id: idOfMessage('emoji'), text: 'Cœur de mur 👷🏽' },
    { id: idOfMessage('place'), type: 'geolocation', geolocation: { coords: { latitude: 1, longitude: 2 }, address } },
    { id: idOfMessage('both'), text: "L'écluse du nord" },
    { id: idOfMessage('removed'), text: 'écluse', deletedAt: new Date() },
    { id: idOfMessage('plan'), type: 'document', attachment },
  ]);
  // Holds nearly every word of the table, but in another room: a search that strayed there would
  // return one message too many.
  make.makeMessage({ roomId: openRoom(), text: 'écluse nord q % 👷🏽 coeur place du' });
  const { result } = await call('ben', 'searchMessagesInRoom', { roomId, search });
  expect(result).toEqual(Object.entries(found).map(([id, matches]) => ({ id: idOfMessage(id), matches })));
});

test('nobody waits long for somebody who looks for hundreds of words in long texts', async () => {
  const roomId = openRoom();
  // Makes 8000 different words, from x0 on, numbered in base 36. Joined they come to some 38,700
  // characters, below the 50,000 a sent text may have. All 20 messages contain all 450 words
  // searched for, so none can be ruled out early.
  const parts = Array.from({ length: 8000 }, (_, number) => `x${number.toString(36)}`);
  make.makeMessages(
    roomId,
    Array.from({ length: 20 }, () => ({ text: parts.join(' ') })),
  );
  const start = performance.now();
  const { result } = await call('ben', 'searchMessagesInRoom', { roomId, search: parts.slice(0, 450).join(' ') });
  expect(result).toHaveLength(20);
  expect(performance.now() - start).toBeLessThan(3000);
});

test('a message is found by what it says now, until it is removed', async () => {
  const roomId = openRoom();
  const { id: messageId } = make.makeMessage({ roomId, senderId: 'ann', text: 'The wall is wet' });
  const find = async (search: string) =>
    ((await call('ben', 'searchMessagesInRoom', { roomId, search })).result as unknown[]).length;
  await call('ann', 'editMessageText', { roomId, messageId, text: words('The wall is dry') });
  // The old word must be gone from the search as well as the new one added.
  expect([await find('wet'), await find('dry')]).toEqual([0, 1]);
  await call('ann', 'removeMessage', { messageId });
  expect(await find('dry')).toBe(0);
});

test('a removed photo leaves galleries and folders, and what support deletes leaves nothing at all', async () => {
  const roomId = openRoom();
  const ids = ['image', 'video'].map((type) => make.makeMessage({ roomId, type: type as 'image' }).id);
  const directory = make.makeDirectory({ roomId, messageIds: ids });
  // Counts the files the folder shows now, read afresh at each call.
  const filesIn = () => stored().collection('flattenedDirectoryTree-1n').get(directory.id)?.fields.files.length;
  const [messageId] = ids;
  await call('owner', 'removeMessage', { messageId });
  expect(
    stored()
      .collection('miniMediasProjection-1n')
      .get(messageId ?? ''),
  ).toBeUndefined();
  // The folder has lost one of its two files, but the room still has two messages, since the
  // removed one stays as a mark.
  expect([filesIn(), messagesIn(roomId).length]).toEqual([1, 2]);
  const [mark] = messagesIn(roomId);
  expect(mark).toMatchObject({ id: messageId, senderId: 'user-1', deletedBy: 'owner' });
  expect(mark).not.toHaveProperty('attachment');

  const remove = (who: string, id?: string) =>
    callerOf(who).call('superadmin-definitivelyRemoveMessage', { messageId: id });
  expect(await remove('owner', ids[1])).toMatchObject({ status: 403 });
  // The first of the two was already removed and is only a mark by now; deleting has to work on
  // that too.
  for (const id of ids) expect(await remove('support', id)).toMatchObject({ status: 200 });
  expect([filesIn(), messagesIn(roomId)]).toEqual([0, []]);
  // With no message left, the card has nothing to show as the last one.
  expect(cardOf(roomId, 'ben')?.lastMessageInfo).toBeUndefined();
});

test('files of messages come as one archive, for whoever has its address and for an hour', async () => {
  const roomId = openRoom('private');
  const elsewhere = openRoom('private', ['stranger']);
  // Writes a file straight into the store and makes a message for it, without the upload calls.
  // That allows any filename and room, also one in which Ann has no part.
  async function send(room: string, type: 'image' | 'document', filename: string, content: string) {
    const { storagePath } = service.files.createUploadTarget('rooms', filename);
    await service.files.write(storagePath, Buffer.from(content));
    const original = { filename, downloadUrl: service.files.downloadUrl(storagePath) };
    return make.makeMessage({ roomId: room, type, attachment: { original } } as never).id;
  }
  // The order matters: slice(4) below leaves the picture from the other room and the message
  // without a file. Neither yields anything to pack, so Ann gets 404 although she is in the room.
  const messageIds = [
    await send(roomId, 'image', 'Wall.jpg', 'first'),
    await send(roomId, 'image', 'wall.jpg', 'second'),
    await send(roomId, 'image', '../roof.jpg', 'third'),
    await send(roomId, 'document', 'plan.pdf', 'a plan'),
    await send(elsewhere, 'image', 'secret.jpg', 'secret'),
    make.makeMessage({ roomId, text: 'No file' }).id,
  ];
  const ask = async (who: string, payload: object = {}) =>
    (await call(who, 'downloadFileMessages', { roomId, messageIds, ...payload })) as {
      status: number;
      result: { downloadUrl: string };
    };
  expect([(await ask('stranger')).status, (await ask('ann', { messageIds: messageIds.slice(4) })).status]).toEqual([
    404, 404,
  ]);
  // The payload allows up to 20,000 ids, so 1001 get past the schema and are refused by the
  // archive itself, with a code that tells the reason.
  const tooMany = Array.from({ length: 1001 }, (_, number) => `m${number}`);
  expect(await ask('ann', { messageIds: tooMany })).toMatchObject({ error: { details: { code: 'TooLarge' } } });

  const { downloadUrl } = (await ask('ann', { type: 'image' })).result;
  // Fetched without signing in: the address alone is enough.
  const answer = await fetch(downloadUrl);
  expect(answer.headers.get('content-disposition')).toMatch(/^attachment; .*\.zip$/);
  const files = unzipSync(new Uint8Array(await answer.arrayBuffer()));
  // The plan is left out for its type and the secret picture for its room. "Wall.jpg" and
  // "wall.jpg" differ only in case, so the second gets a number, and the slash in "../roof.jpg"
  // becomes an underscore, which keeps the name within one folder.
  expect(Object.entries(files).map(([name, content]) => [name, strFromU8(content)])).toEqual([
    ['Wall.jpg', 'first'],
    ['wall (2).jpg', 'second'],
    ['.._roof.jpg', 'third'],
  ]);

  // Stops the clock 61 minutes ahead, one past the hour. The argument is worked out before the
  // fixed value takes hold, so it still starts from the real time. The clock is put back at the
  // end, since the service runs in the same process.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 61 * 60 * 1000);
  expect((await fetch(downloadUrl)).status).toBe(404);
  clock.mockRestore();
});
