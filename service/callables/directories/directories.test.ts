/*
 * Runs the directory calls against a started service whose data lies in a temporary folder. Four
 * signed-in users send them over the network, while makers and direct reads of the documents
 * prepare the state and check what a call left behind. Service, users and pool are made once and
 * shared, so the tests work in rooms of their own, and treeOf compares a room's whole order as one
 * line of text.
 */
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { strFromU8, unzipSync } from 'fflate';
import { toFiledMessageId } from 'shared/core/backend/raw/texts';
import { type Caller, signIn } from '../../../testing/caller';
import { idOf, nullId, typedDocuments } from '../../documents/typedDocuments';
import { createMakers, type Makers } from '../../makers';
import { type Service, startService } from '../../service';

const dataFolder = mkdtempSync(join(tmpdir(), 'directories-'));
const callers: Record<string, Caller> = {};
let service: Service;
let make: Makers;

const directories = () => typedDocuments(service.documents).collection('flattenedDirectoryTree-1n');
const call = (who: string, name: string, payload: object) => (callers[who] as Caller).call(`v69-${name}`, payload);
/**
 * Turns an answer into one word that tests can compare: the refusal's code, or 'done' where the
 * answer carries none.
 */
const codeOf = async (answer: ReturnType<typeof call>) => (await answer).error?.details?.code ?? 'done';

/** The room's directories in their order, each as "name depth", with those below it in brackets. */
function treeOf(roomId: string, parentDirectoryId = nullId): string {
  // Starts at the top, whose directories have `nullId` as their parent, and calls itself for each
  // directory found. Where nothing lies below, it gives an empty text, which ends the descent.
  const children = directories().find({ equal: { roomId, parentDirectoryId } });
  const names = children
    .sort((one, other) => one.fields.index - other.fields.index)
    .map((child, index) => {
      // Sorted by index, the directories must be numbered 0, 1, 2 without gaps or repeats. Each
      // use of treeOf checks this as well, whatever text the test expects.
      expect(child.fields.index).toBe(index);
      const below = treeOf(roomId, idOf(child));
      // A directory at depth 1 with something below it must say 2, and one with nothing below it
      // 0, whatever its own depth.
      expect(child.fields.deepestChildDepth).toBe(below ? child.fields.depth + 1 : 0);
      return `${child.fields.name} ${child.fields.depth}${below && `(${below})`}`;
    });
  return names.join(', ');
}

/**
 * Numbers the rooms, so that each call of openRoom gives a fresh one and tests don't find each
 * other's directories.
 */
let count = 0;
/** Ann is a standard member, Ben a guest, and the owner isn't in it. */
function openRoom(): string {
  count += 1;
  return make.makeRoom({ id: `room-${count}`, poolId: 'pool', memberIds: ['ann', 'ben'], visibility: 'pool' }).id;
}

async function upload(
  roomId: string,
  filename: string,
  content: string,
): Promise<{ filename: string; storagePath: string }> {
  // Goes the way of the app: ask for a place, put the content there, and keep the storage path,
  // which a later call names to add the file.
  const { result } = await call('ann', 'createFolderUploadPaths', { roomId, filenames: [filename] });
  const [target] = result as { storagePath: string; uploadUrl: string }[];
  await fetch(target?.uploadUrl ?? '', { method: 'PUT', body: content });
  return { filename, storagePath: target?.storagePath ?? '' };
}

beforeAll(async () => {
  // With port 0 the system picks a free one, so the address has to be read from the started
  // service.
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  make = createMakers(typedDocuments(service.documents), { startAt: new Date() });
  make.makePool({ id: 'pool' });
  // The three roles decide the answers below: of these users only the owner may rearrange a room.
  // The stranger belongs to no pool.
  make.makeUser({ id: 'ann', pools: { pool: 'standard' } });
  make.makeUser({ id: 'ben', pools: { pool: 'external' } });
  make.makeUser({ id: 'owner', pools: { pool: 'owner' } });
  make.makeUser({ id: 'stranger' });
  for (const userId of ['ann', 'ben', 'owner', 'stranger']) {
    service.identity.createAccount({ userId });
    callers[userId] = await signIn(service.url, service.identity.createCustomToken(userId));
  }
});
afterAll(async () => {
  // The service is closed before its folder goes, since its data lies in there.
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

test('whoever writes in a room adds to its order, and only those who answer for it change what is there', async () => {
  const roomId = openRoom();
  const { id: directoryId } = make.makeDirectory({ roomId, name: 'Plans' });
  const { id: other } = make.makeDirectory({ roomId: openRoom(), name: 'Elsewhere' });
  const messageId = make.makeMessage({ roomId, type: 'document' }).id;
  const place = { roomId, directoryId };
  // The answers stand in the order Ann, Ben, owner, stranger, and the rows build on each other.
  // Ann's call files the message, so Ben hears that it is there already. Likewise 'done' for Ben
  // and the owner in the first row means that they may add, not that a second "Photos" was made.
  const calls: [name: string, payload: object, answers: string][] = [
    ['addDirectory', { roomId, parentId: nullId, name: 'Photos' }, 'done done done NotFound'],
    ['addDirectoryFilesFromMessages', { ...place, messageIds: [messageId] }, 'done AllFilesAlreadyExist'],
    ['downloadDirectoryContent', place, 'NotFound NotFound NotFound NotFound'],
    ['removeDirectoryFiles', { roomId, references: [{ directoryId, messageId }] }, 'Forbidden Forbidden done NotFound'],
    ['renameDirectory', { ...place, newDirectoryName: 'Drawings' }, 'Forbidden Forbidden done NotFound'],
    ['moveDirectory', { ...place, newParentId: nullId }, 'Forbidden Forbidden done NotFound'],
    ['removeDirectory', place, 'Forbidden Forbidden done NotFound'],
    ['setDefaultDirectoryTree', { poolId: 'pool', tree: [] }, 'Forbidden Forbidden done Forbidden'],
    ['renameDirectory', { roomId, directoryId: other, newDirectoryName: 'Taken' }, 'Forbidden Forbidden NotFound'],
    ['addDirectory', { roomId, parentId: other, name: 'Below' }, 'NotFound'],
  ];
  for (const [name, payload, answers] of calls) {
    const codes: unknown[] = [];
    // A row with fewer answers asks fewer people: 'NotFound' alone asks only Ann, and three
    // answers leave out the stranger.
    const people = ['ann', 'ben', 'owner', 'stranger'].slice(0, answers.split(' ').length);
    // One after the other, because an earlier person's call changes what the next one finds.
    for (const who of people) codes.push(await codeOf(call(who, name, payload)));
    // The call's name is compared along with the codes only so that a failure tells which row it
    // was.
    expect([name, codes.join(' ')]).toEqual([name, answers]);
  }
});

// Names are trimmed before their length is checked, so blanks and a line break become an empty
// name and are refused. Something that looks like a path is a name like any other.
test.each([
  ['blanks', '  \n ', 'InvalidPayload'],
  ['too much', 'x'.repeat(10_000), 'InvalidPayload'],
  ['a path', '../Plans/..', 'done'],
])('a name of %s', async (_case, name, code) => {
  const roomId = openRoom();
  expect(await codeOf(call('ann', 'addDirectory', { roomId, parentId: nullId, name }))).toBe(code);
  // Made without a call, so that renaming can be tried even where adding was refused.
  const { id: directoryId } = make.makeDirectory({ roomId });
  expect(await codeOf(call('owner', 'renameDirectory', { roomId, directoryId, newDirectoryName: name }))).toBe(code);
});

test('directories keep their order and never lie deeper than two levels', async () => {
  const roomId = openRoom();
  // Maps the names used here to ids. 'top' stands for the place above all directories, so moves
  // there are written like any other.
  const ids: Record<string, string> = { top: nullId };
  async function add(name: string, parent = 'top') {
    // The blanks around the name must be gone once it is stored, or the search for the bare name
    // on the next line finds nothing.
    const code = await codeOf(call('ann', 'addDirectory', { roomId, parentId: ids[parent], name: ` ${name} ` }));
    // Where the call was refused there is nothing to find, and the id stays empty.
    ids[name] = directories().find({ equal: { roomId, name } }).map(idOf)[0] ?? '';
    return code;
  }
  const move = (name: string, parent: string, after?: string) =>
    codeOf(
      call('owner', 'moveDirectory', {
        roomId,
        directoryId: ids[name],
        newParentId: ids[parent],
        afterSiblingId: after && ids[after],
      }),
    );
  const tooDeep = 'DirectoryTreeDepthMustNotExceedLimit';

  for (const name of ['A', 'B', 'C']) await add(name);
  await add('A1', 'A');
  // Somebody lost the answer.
  await add('A1', 'A');
  // A1 lies at depth 2 already, so nothing can go below it. The second A1 above left no trace
  // either.
  expect(await add('A11', 'A1')).toBe(tooDeep);
  expect(treeOf(roomId)).toBe('A 1(A1 2), B 1, C 1');

  // Three ways to be too deep: A would take its child A1 down to level three, A1 is itself at
  // level two, and C can't lie in itself.
  expect([await move('A', 'B'), await move('B', 'A1'), await move('C', 'C')]).toEqual([tooDeep, tooDeep, tooDeep]);
  // Without A the top is B, C. Behind B means between the two, which gives B, A, C.
  await move('A', 'top', 'B');
  expect(treeOf(roomId)).toBe('B 1, A 1(A1 2), C 1');
  // B goes behind A1. C then names no sibling and so goes before both, which makes the order C,
  // A1, B.
  await move('B', 'A', 'A1');
  await move('C', 'A');
  expect(treeOf(roomId)).toBe('A 1(C 2, A1 2, B 2)');
  // A1 leaves a gap between C and B. treeOf finds it closed: B has gone from index 2 to 1.
  await move('A1', 'top');
  expect(treeOf(roomId)).toBe('A1 1, A 1(C 2, B 2)');

  // The second time the directory is gone already, and whoever asks is still told that it is done.
  for (let time = 0; time < 2; time += 1) {
    expect(await codeOf(call('owner', 'removeDirectory', { roomId, directoryId: ids.A }))).toBe('done');
  }
  expect(treeOf(roomId)).toBe('A1 1');
  // treeOf only sees what can be reached from the top. This counts all directories of the room, so
  // C and B, which lay in A, must be gone as well.
  expect(directories().find({ equal: { roomId } })).toHaveLength(1);
});

test('rooms begin with the directories that their pool wants', async () => {
  const tree = [
    { id: '0', name: 'Plans', directories: [{ id: '0-0', name: 'Floors' }] },
    { id: '1', name: 'Photos' },
  ];
  // C would lie at level three.
  const tooDeep = [
    { id: '0', name: 'A', directories: [{ id: '1', name: 'B', directories: [{ id: '2', name: 'C' }] }] },
  ];
  expect(await codeOf(call('owner', 'setDefaultDirectoryTree', { poolId: 'pool', tree }))).toBe('done');
  // No list is longer than the 30 allowed, but 20 directories with 20 below each make 20 + 400 =
  // 420, and only 200 are allowed in total.
  const below = Array.from({ length: 20 }, (_, at) => ({ id: `${at}`, name: `${at}` }));
  const tooMany = below.map((directory) => ({ ...directory, directories: below }));
  for (const refused of [tooDeep, tooMany]) {
    expect(await codeOf(call('owner', 'setDefaultDirectoryTree', { poolId: 'pool', tree: refused }))).not.toBe('done');
  }
  const room = { poolId: 'pool', members: ['owner'], recordProperties: {} };
  const { result } = await call('owner', 'createRoomFromRecord', room);
  // The refused trees came after the good one, so this also shows that they didn't replace it.
  expect(treeOf(String(result))).toBe('Plans 1(Floors 2), Photos 1');
});

test('of a thousand selected messages a directory takes those that are still there and bring a file', async () => {
  const roomId = openRoom();
  const { id: directoryId } = make.makeDirectory({ roomId });
  const photos = make.makeMessages(
    roomId,
    Array.from({ length: 997 }, () => ({ type: 'image' as const })),
  );
  const elsewhere = make.makeMessage({ roomId: openRoom(), type: 'image' }).id;
  const words = make.makeMessage({ roomId, text: 'No file' }).id;
  // The first of the 997 photos is removed, which leaves 996.
  const [removed = '', ...kept] = photos.map(({ id }) => id);
  await call('owner', 'removeMessage', { messageId: removed });
  const file = (messageIds: string[]) =>
    codeOf(call('ann', 'addDirectoryFilesFromMessages', { roomId, directoryId, messageIds }));

  // None of the four brings a file: one is removed, one lies in another room, one is only text and
  // one never existed.
  expect(await file([removed, elsewhere, words, 'gone'])).toBe('NoSupportedFiles');
  // These are 3 + 500 + 497 = 1000 ids. The last 497 repeat earlier ones, so 500 files are added.
  expect(await file([removed, elsewhere, words, ...kept.slice(0, 500), ...kept.slice(0, 497)])).toBe('done');
  // Again 1000 ids: 4 that bring nothing and all 996 photos, of which 496 are new. Files that are
  // there already don't stop the others.
  expect(await file([removed, elsewhere, words, 'gone', ...kept])).toBe('done');
  expect(await file(kept)).toBe('AllFilesAlreadyExist');
  // The first 500 and then the other 496, which is the order of `kept`, with none twice.
  expect(
    directories()
      .get(directoryId)
      ?.fields.files.map(({ messageId }) => messageId),
  ).toEqual(kept);
});

test('uploaded files get a message each, once, also when the answer was lost', async () => {
  const roomId = openRoom();
  const { id: directoryId } = make.makeDirectory({ roomId });
  const text = [{ type: 'text', content: 'Wet' }];
  // With 204 characters this is a long name, which the message has to keep whole.
  const longName = `${'The roof, '.repeat(20)}.pdf`;
  const files = [
    { ...(await upload(roomId, 'wall.jpg', 'no picture')), text, coords: { latitude: 48, longitude: 2 } },
    await upload(roomId, 'plan.pdf', 'a plan'),
    await upload(roomId, 'door.pdf', 'a door'),
    await upload(roomId, longName, 'a roof'),
  ];
  // `place` is spread last, so that a test can put another directory in place of the usual one.
  const add = (place: object, added: object[] = files) =>
    codeOf(call('ann', 'addDirectoryFiles', { roomId, directoryId, files: added, ...place }));
  expect(await add({ directoryId: 'gone' })).toBe('NotFound');
  // The path lies in another room's folder, so naming it must not bring its file into this room.
  expect(await add({}, [{ filename: 'secret.jpg', storagePath: 'rooms/other/secret.jpg' }])).toBe('NotFound');
  expect([await add({}), await add({})]).toEqual(['done', 'done']);
  const messages = typedDocuments(service.documents).collection('messages-projection-2n');
  const filed = directories().get(directoryId)?.fields.files ?? [];
  // Four entries after two identical calls: the second added nothing, and the files kept the order
  // in which they were given.
  expect(filed.map(({ messageId }) => messages.get(messageId)?.fields)).toMatchObject([
    { type: 'image', senderId: 'ann', attachment: { caption: text, geolocation: { coords: { latitude: 48 } } } },
    ...['plan.pdf', 'door.pdf', longName].map((filename) => ({
      type: 'document',
      attachment: { original: { filename } },
    })),
  ]);
  // Whoever got no answer at all sends them to the conversation.
  for (const { filename, storagePath } of files) {
    // The id is made from the storage path, as it is when files are added to a directory. So the
    // conversation's call meets the messages that exist instead of making new ones.
    const content = { filename, storagePath, optimisticId: toFiledMessageId(storagePath) };
    expect(await codeOf(call('ann', 'addFileMessageAtomically', { roomId, content }))).toBe('done');
  }
  const sent = messages.find({ equal: { roomId }, orderBy: [{ field: ['createdAt'], descending: false }] });
  // Still the same four messages, and by time they stand in the order of the directory.
  expect(sent.map(idOf)).toEqual(filed.map(({ messageId }) => messageId));
});

test('hundreds of uploads keep their order, let others through, and are refused before the first when there is no place', async () => {
  const roomId = openRoom();
  const { id: directoryId } = make.makeDirectory({ roomId });
  const files = Array.from({ length: 200 }, (_, at) => ({
    filename: `${at}.pdf`,
    storagePath: `rooms/${roomId}/ann/${at}.pdf`,
  }));
  // Written straight to the store, which spares 200 uploads over the network.
  for (const { storagePath } of files) await service.files.write(storagePath, Buffer.from('a plan'));
  const answered: string[] = [];
  const note = (name: string) => () => answered.push(name);
  // Not awaited yet. The 200 files are worked off ten at a time, and Ben's call, sent later, has
  // to be answered in between.
  const filing = call('ann', 'addDirectoryFiles', { roomId, directoryId, files }).then(note('files'));
  await call('ben', 'identifyUser', {}).then(note('ben'));
  await filing;
  expect(answered).toEqual(['ben', 'files']);

  const names = files.map(({ filename }) => filename);
  const filed = directories().get(directoryId)?.fields.files ?? [];
  expect(filed.map(({ name }) => name)).toEqual(names);
  const messages = typedDocuments(service.documents).collection('messages-projection-2n');
  const findSent = () => messages.find({ equal: { roomId }, orderBy: [{ field: ['createdAt'], descending: false }] });
  expect(findSent().map(idOf)).toEqual(filed.map(({ messageId }) => messageId));

  const [first] = filed;
  if (!first) throw new Error('Nothing was filed');
  // Entries without messages of their own will do, because only their number matters: 200 + 1790 =
  // 1990 of the 2000 that a directory holds.
  const others = Array.from({ length: 1790 }, (_, at) => ({ ...first, messageId: `other-${at}` }));
  directories().update(directoryId, { files: [...filed, ...others] });
  const more = files
    .slice(0, 20)
    .map(({ filename }) => ({ filename, storagePath: `rooms/${roomId}/ann/more-${filename}` }));
  for (const { storagePath } of more) await service.files.write(storagePath, Buffer.from('another plan'));
  const add = (some: object[]) => codeOf(call('ann', 'addDirectoryFiles', { roomId, directoryId, files: some }));
  // 1990 + 20 is too many. The room still has 200 messages afterwards, so the refusal came before
  // the first of the 20 was sent.
  expect(await add(more)).toBe('TooManyFiles');
  expect(findSent()).toHaveLength(200);
  // The 200 files are filed already and need no place, so they pass. Ten more fill the directory
  // to exactly 2000.
  expect([await add(files), await add(more.slice(0, 10))]).toEqual(['done', 'done']);

  for (const name of ['A', 'B', 'C', 'D']) {
    // Four directories of 2000 and the full one above make 10,000, which is all that a room holds.
    directories().update(make.makeDirectory({ roomId, name }).id, { files: Array.from({ length: 2000 }, () => first) });
  }
  const { id: empty } = make.makeDirectory({ roomId });
  const file = { roomId, directoryId: empty, messageIds: [first.messageId] };
  // The directory itself is empty, so its own limit isn't met. It is the room's 10,001st file that
  // is refused.
  expect(await codeOf(call('ann', 'addDirectoryFilesFromMessages', file))).toBe('TooManyFilesInRoom');
});

test('a directory comes as one archive, in which those below it are folders, and stores nothing twice', async () => {
  const roomId = openRoom();
  const { id: directoryId } = make.makeDirectory({ roomId, name: 'Site 4/5: "north"' });
  // Names that are hard to unpack: one means the folder above, two become the same once '?' is
  // replaced and case is ignored, one equals a file's name, and one is very long.
  const names = ['..', 'Wall?', 'wall_', 'plan.pdf', 'x'.repeat(300)];
  const below = names.map((name) => make.makeDirectory({ roomId, name, parentDirectoryId: directoryId }).id);
  const places = [directoryId, ...below];
  for (const [number, place] of places.entries()) {
    // The files share a name but not their content, so each entry of the archive can be traced to
    // its directory.
    const files = [await upload(roomId, 'plan.pdf', `plan ${number}`)];
    await call('ann', 'addDirectoryFiles', { roomId, directoryId: place, files });
  }
  const spoken = [await upload(roomId, `Site 12:30 ${'é'.repeat(150)}.jpg`, 'a photo')];
  await call('ann', 'addDirectoryFiles', { roomId, directoryId: below.at(-1), files: spoken });
  const storedFiles = () => readdirSync(join(dataFolder, 'files')).length;
  // Counted before a file of the first folder is also put into the directory above it. The number
  // must not change, since only the message is named a second time.
  const before = storedFiles();
  const messageIds = directories()
    .get(below[0] ?? '')
    ?.fields.files.map(({ messageId }) => messageId);
  expect(await codeOf(call('ann', 'addDirectoryFilesFromMessages', { roomId, directoryId, messageIds }))).toBe('done');
  expect(storedFiles()).toBe(before);

  // Ben is a guest and may download: to be in the room is enough.
  const { result } = await call('ben', 'downloadDirectoryContent', { roomId, directoryId });
  const { downloadUrl, filename } = result as { downloadUrl: string; filename: string };
  expect(filename).toBe('Site 4 5 north.zip');
  const files = unzipSync(new Uint8Array(await (await fetch(downloadUrl)).arrayBuffer()));
  // The directory's own files come first, then its folders in their order. 'plan 1' appears twice
  // because two directories name its message. Repeated names get a number, and the 150 accents are
  // cut to 94 without losing the extension.
  expect(Object.entries(files).map(([name, content]) => [name, strFromU8(content)])).toEqual([
    ['plan.pdf', 'plan 0'],
    ['plan (2).pdf', 'plan 1'],
    ['_/plan.pdf', 'plan 1'],
    ['Wall_/plan.pdf', 'plan 2'],
    ['wall_ (2)/plan.pdf', 'plan 3'],
    ['plan.pdf (2)/plan.pdf', 'plan 4'],
    [`${'x'.repeat(60)}/plan.pdf`, 'plan 5'],
    [`${'x'.repeat(60)}/Site 12_30 ${'é'.repeat(94)}.jpg`, 'a photo'],
  ]);
});

test("a folder that the pool suggests is made once, in the pool's own rooms", async () => {
  const roomId = openRoom();
  make.makePool({ id: 'elsewhere' });
  const settings = typedDocuments(service.documents).collection('poolAiDirectorySettings-projection-1n');
  // Settings are written for both pools, so that 'secrets' is a real category, only not one of the
  // room's pool.
  settings.set('pool', { categories: [{ id: 'permits', name: 'Permits' }] });
  settings.set('elsewhere', { categories: [{ id: 'secrets', name: 'Secrets' }] });
  const add = (who: string, categoryId: string, poolId = 'pool') =>
    codeOf(call(who, 'addDirectoryFromAiCategory', { roomId, poolId, parentDirectoryId: nullId, categoryId }));

  // Whoever lost the answer asks again.
  expect([await add('ben', 'permits'), await add('ben', 'permits')]).toEqual(['done', 'done']);
  // A stranger to the room, a category that doesn't exist, and one of another pool. All three
  // start at once and are awaited in turn.
  for (const refused of [add('stranger', 'permits'), add('ann', 'gone'), add('ann', 'secrets', 'elsewhere')]) {
    expect(await refused).not.toBe('done');
  }
  expect(treeOf(roomId)).toBe('Permits 1');
});
