/*
 * Runs the folders' code in the real store against a back end started for these tests, with a
 * network in between that can be slow, be cut or lose an answer. The store's requests cross that
 * network, while a colleague's go straight to the back end through callAs. The tests then wait on
 * the store or read what is stored. They share the store, the documents and the signed-in user and
 * build on each other in their order: Photos comes from the first and Floors from the second, so a
 * test that is moved or run alone may not find its folders.
 */
import 'fake-indexeddb/auto';
import type { Store } from '@reduxjs/toolkit';
import { TransferError } from 'platform/files/transferError';
import { type BackEnd, startBackEnd } from '../../../../testing/backEnd';
import { callAs } from '../../../../testing/caller';
import { makeDocuments } from '../../../../testing/makeDocuments';
import { type Network, startNetwork } from '../../../../testing/network';
import type { RootState } from '../../start';
import type { SelectionSource } from '../message';
import { ModularFolderActions } from '../modularFolder/actions';
import { sendFileMessage } from '../sending/actions';

let backEnd: BackEnd;
let network: Network;
let store: Store<RootState>;
/**
 * Taken as types alone, which loads nothing. The modules themselves are required in beforeAll,
 * once the address is set.
 */
let identity: typeof import('platform/identity').identity;
let files: typeof import('platform/files').files;
let links: typeof import('platform/links').links;
let directory: typeof import('.');
let message: typeof import('../message');
let alert: typeof import('../alert');

/** Resolves with the first truthy value. */
async function until<Value>(read: (state: RootState) => Value): Promise<NonNullable<Value>> {
  // Has no limit of its own: if the value never comes, the time limit of the test ends the wait.
  for (;;) {
    const value = read(store.getState());
    if (value) return value;
    await new Promise((resolve) => setTimeout(resolve, 5));
  }
}

const roomId = 'site';
const top = '00000000000000000000';
const dispatch = (action: Parameters<typeof store.dispatch>[0]) => void store.dispatch(action);
const find = (name: string) => store.getState().directory.directories.find((each) => each.name === name);
/**
 * Top level only, in the order of their index. Floors, which lies in Plans, doesn't appear here.
 */
const names = () =>
  directory.selectors
    .selectRootDirectories(roomId)(store.getState())
    .map(({ name }) => name);
/**
 * Empty also while the folder isn't there, so that a wait for a number of files can simply go on.
 */
const filesIn = (name: string) => find(name)?.files.map(({ messageId }) => messageId) ?? [];
/**
 * Waits for the confirmed folder. An optimistic one has its name as id, which is of no use in a
 * request.
 */
const idOf = (name: string) => until(() => (find(name)?.optimistic ? undefined : find(name)?.id));
/**
 * The user must have arrived in the store before the subscription is asked for. Tests that change
 * the user unsubscribe first, since this subscribes anew.
 */
const signInAs = async (userId: string) => {
  await identity.signInWithCustomToken(await backEnd.customToken(userId));
  await until(({ user }) => user.currentUser?.id === userId);
  dispatch(directory.DirectoryActions.subscribe({ roomId }));
};
/** Whatever began has ended, and once. */
const outcomeOf = async (loaderId: string) => {
  // The loader may not exist yet, which counts as not ended.
  await until(({ loader }) => loader[loaderId] && loader[loaderId].status !== 'loading');
  const { status, loadingCounter } = store.getState().loader[loaderId] ?? {};
  return `${status} ${loadingCounter}`;
};
const toast = () => until(({ alert }) => alert.type && alert.title);
const select = (messageIds: string[], selectionSource: SelectionSource = 'conversation') =>
  dispatch(
    message.actions.toggleSelectMessages({
      roomId,
      messageIds,
      selectionType: 'attach',
      selectionSource,
      selectState: true,
    }),
  );

beforeAll(async () => {
  for (const method of ['error', 'log', 'warn'] as const) jest.spyOn(console, method).mockImplementation();
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    make.makeSchema({ id: 'defects', poolId: 'bridge' });
    // The roles matter: what Ben, a standard member, may not do to Plans is tested further down.
    make.makeUser({ id: 'ann', pools: { bridge: 'owner' } });
    make.makeUser({ id: 'ben', pools: { bridge: 'standard' } });
    make.makeRoom({ id: roomId, poolId: 'bridge', memberIds: ['ann', 'ben'] });
    for (const id of ['wall', 'roof', 'crack']) make.makeMessage({ id, roomId, type: 'image' });
    // A message without a file, for what a folder refuses but a record takes.
    make.makeMessage({ id: 'words', roomId, text: 'Wet' });
    make.makeDirectory({ id: 'plans', roomId, name: 'Plans' });
  });
  for (const userId of ['ann', 'ben']) await backEnd.createAccount({ userId });

  // These read the back end's address as they load.
  network = await startNetwork(backEnd.url);
  process.env.EXPO_PUBLIC_BACK_END = network.url;
  ({ identity } = require('platform/identity'));
  ({ files } = require('platform/files'));
  ({ links } = require('platform/links'));
  directory = require('.');
  message = require('../message');
  alert = require('../alert');
  require('../../start').injectSharedRedux();
  store = require('../../runtime/store').getStore();
  const { i18n, i18nReady } = require('../../localisation/i18n') as typeof import('../../localisation/i18n');
  await i18nReady;
  // The tests compare alerts with their English words, so the real table has to be there.
  i18n.addResourceBundle('en-GB', 'translation', require('../../localisation/tables/en.json'));
  await signInAs('ann');
  // The first test counts on Plans being in the store, as its new folder is to come second.
  await idOf('Plans');
}, 60_000);
// An alert left by the test before would satisfy toast() at once, with the wrong words.
beforeEach(() => dispatch(alert.hideAlert()));
afterAll(async () => {
  await network.stop();
  await backEnd.stop();
});

// The back end has made the folder, but the store doesn't hear of it. If trying again made
// another, names() would list three folders instead of two.
test('a new folder shows at once, and is there once although the answer was lost and somebody has renamed it', async () => {
  network.loseNextAnswer('addDirectory');
  dispatch(directory.DirectoryActions.add({ name: ' Photos ', roomId, parentId: top, loaderId: 'add' }));
  // Shown as typed, spaces included. The confirmed one is then found under the trimmed name.
  expect(find(' Photos ')).toMatchObject({ optimistic: true, index: 1, depth: 1 });
  const directoryId = await idOf('Photos');
  await callAs(backEnd, 'ann', 'renameDirectory', { roomId, directoryId, newDirectoryName: 'Pictures' });
  expect(await outcomeOf('add')).toBe('success 0');
  await idOf('Pictures');
  expect(names()).toEqual(['Plans', 'Pictures']);
  // Later tests look for the folder under this name.
  await callAs(backEnd, 'ann', 'renameDirectory', { roomId, directoryId, newDirectoryName: 'Photos' });
  await idOf('Photos');
});

test('a colleague renames a folder at the same time: the newest name holds on both sides', async () => {
  const directoryId = await idOf('Plans');
  network.delay(100);
  dispatch(directory.DirectoryActions.rename({ roomId, directoryId, newDirectoryName: ' Drawings ' }));
  // Goes past the slow network, so the two renames cross. Which of them comes last isn't fixed,
  // and the test reads the winner from the back end instead of assuming one.
  await callAs(backEnd, 'ann', 'renameDirectory', { roomId, directoryId, newDirectoryName: 'Sketches' });
  // Serves as a mark: once Floors shows, the store has heard from the back end after the
  // colleague's rename.
  await callAs(backEnd, 'ben', 'addDirectory', { roomId, parentId: directoryId, name: 'Floors' });
  network.delay(0);
  await idOf('Floors');
  const stored = async () => (await backEnd.read(`flattenedDirectoryTree-1n/${directoryId}`))?.name;
  const name = String(await stored());
  await until(() => find(name));
  // Floors is missing from the list because it lies inside the renamed folder.
  expect(names()).toEqual([name, 'Photos']);
  await callAs(backEnd, 'ann', 'renameDirectory', { roomId, directoryId, newDirectoryName: 'Plans' });
  await idOf('Plans');
});

// Each request takes longer than the 100 ms between two of them, so the second sets out before the
// first is answered. An answer that knows only of East must not hide West meanwhile.
test('folders that are added or removed one after the other on a slow network do not come and go', async () => {
  const seen: string[] = [];
  const stop = store.subscribe(() =>
    queueMicrotask(() => {
      const there = ['East', 'West'].filter(find).join();
      // Notes changes only. A folder that flickered would leave extra entries, such as "East", "",
      // "East".
      if (seen.at(-1) !== there) seen.push(there);
    }),
  );
  network.delay(200);
  for (const name of ['East', 'West']) {
    dispatch(directory.DirectoryActions.add({ name, roomId, parentId: top, loaderId: name }));
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
  // Both ids are awaited before the loop starts, so both folders are confirmed when the first
  // removal goes out.
  for (const directoryId of [await idOf('East'), await idOf('West')]) {
    dispatch(directory.DirectoryActions.remove({ roomId, directoryId }));
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
  // Comes after all of that.
  const directoryId = await idOf('Plans');
  // Two names, because waiting for Plans alone would end at once: it's there already.
  for (const newDirectoryName of ['Maps', 'Plans']) {
    await callAs(backEnd, 'ann', 'renameDirectory', { roomId, directoryId, newDirectoryName });
    await idOf(newDirectoryName);
  }
  network.delay(0);
  stop();
  expect(seen).toEqual(['East', 'East,West', 'West', '']);
});

test('what the back end refuses is taken back, and said', async () => {
  const { DirectoryActions } = directory;
  const floors = await idOf('Floors');
  // Plans is the first level, Floors the second, and this would be the third below the top, which
  // the back end refuses.
  dispatch(DirectoryActions.add({ name: 'Rooms', roomId, parentId: floors, loaderId: 'too deep' }));
  expect(await outcomeOf('too deep')).toBe('failure 0');
  expect(await toast()).toBe('Up to 3 levels of folders are allowed');
  expect(find('Rooms')).toBeUndefined();

  await identity.signOut();
  await until(({ user }) => user.authState === 'signedOut');
  // Signing out empties the list, so the next user doesn't see the folders of the one before.
  expect(store.getState().directory.directories).toEqual([]);
  dispatch(DirectoryActions.unsubscribe({ roomId }));
  // Ben stays signed in from here until the test about signing out, which expects him as the
  // sender.
  await signInAs('ben');
  const directoryId = await idOf('Plans');
  for (const [act, text] of [
    [DirectoryActions.remove({ roomId, directoryId }), 'Cannot delete the folder'],
    [DirectoryActions.rename({ roomId, directoryId, newDirectoryName: 'Mine' }), 'Cannot rename the folder'],
  ] as const) {
    dispatch(alert.hideAlert());
    dispatch(act);
    // Holds for both: the one removes the folder at once, the other shows it as Mine. There is no
    // wait in between, so this sees the state before the answer.
    expect(find('Plans')).toBeUndefined();
    expect(await toast()).toBe(text);
    // Back in its old place too, ahead of Photos.
    expect(names()).toEqual(['Plans', 'Photos']);
  }
});

describe('a selection', () => {
  // Names no messages: what is filed is the selection that the store holds for the room. It
  // resolves once the request is dispatched, not when it has ended; outcomeOf waits for that.
  const file = async (loaderId: string, name = 'Photos') =>
    dispatch(message.actions.attachInDirectoryFromSelection({ roomId, directoryId: await idOf(name), loaderId }));
  const selection = () => store.getState().message.messageSelectionByRoom[roomId];

  test('is filed into a folder, also when the answer was lost and some of it is gone', async () => {
    // No message has the id "gone". It must not keep the other two from being filed, hence the two
    // files below.
    select(['wall', 'gone', 'roof'], 'photoGallery');
    network.loseNextAnswer('addDirectoryFilesFromMessages');
    await file('file');
    expect(await outcomeOf('file')).toBe('success 0');
    expect(selection()).toEqual({ selectionType: 'attach', selection: {} });
    await until(() => filesIn('Photos').length === 2);

    select(['wall', 'roof']);
    await file('again');
    expect(await outcomeOf('again')).toBe('failure 0');
    expect(await toast()).toBe('These documents are already present in the file');
    select(['words']);
    dispatch(alert.hideAlert());
    await file('words');
    expect(await toast()).toBe('Error: this message cannot be added to the folder');
    expect(await outcomeOf('words')).toBe('failure 0');
    await file('nothing');
    expect(await outcomeOf('nothing')).toMatch('success');
    // More than the back end takes at once.
    select([...Array.from({ length: 1000 }, (_, index) => `gone ${index}`), 'crack']);
    await file('many', 'Floors');
    expect(await outcomeOf('many')).toBe('success 0');
  });

  test('that may not leave its folder stays as it is, and people learn of it', async () => {
    const place = { roomId, directoryId: await idOf('Photos') };
    select(['wall'], 'directoryList');
    dispatch(message.actions.removeMessagesFromDirectory({ ...place, messageIds: ['wall'], loaderId: 'take out' }));
    expect(await outcomeOf('take out')).toBe('failure 0');
    expect(await toast()).toBe('A server error happened, please try again later.');
    // What failed stays selected, so people can try again without choosing anew.
    expect(selection()?.selection).toEqual({ wall: true });
    // The next test wants a selection of its own.
    dispatch(message.actions.deselectMessage({ roomId, all: true }));
  });

  test.each([
    ['the conversation', 'Conversation', 1],
    ['another screen, where somebody went meanwhile', 'Home', 0],
  ])('that was filed shows in its folder, from %s', async (_, location, times) => {
    const { navigationService } =
      require('../../runtime/navigationService') as typeof import('../../runtime/navigationService');
    const open = jest.spyOn(navigationService, 'afterAttachInDirectory').mockImplementation();
    const locate = jest.spyOn(navigationService, 'getLocation').mockReturnValue(location);
    // Goes before the value set above, for one call: the first time the place is asked for, it's
    // the conversation, and after that the place of the row. So the second row plays somebody who
    // leaves while the filing is under way.
    locate.mockReturnValueOnce('Conversation');
    select(['crack']);
    await file(`from ${location}`, 'Plans');
    await outcomeOf(`from ${location}`);
    // The selection may be cleared after the loader has ended, so the test waits for that too
    // before it looks at the navigation.
    await until(() => Object.keys(selection()?.selection ?? {}).length === 0);
    expect(open).toHaveBeenCalledTimes(times);
    open.mockRestore();
    locate.mockRestore();
  });

  test('stays when somebody has changed it meanwhile, or when another folder may take it', async () => {
    network.delay(100);
    select(['wall']);
    // Returns while the request is still on the slow network, so the selection below changes
    // before the answer comes.
    await file('slow', 'Plans');
    dispatch(message.actions.deselectMessage({ roomId, all: true }));
    select(['roof']);
    expect(await outcomeOf('slow')).toBe('success 0');
    network.delay(0);
    // Clearing the selection at the end would have lost the roof, which was never part of that
    // request.
    expect(selection()?.selection).toEqual({ roof: true });

    // A colleague has deleted that one.
    const elsewhere = { roomId, directoryId: 'removed', loaderId: 'refused' };
    // A refusal must leave the roof selected: the next filing sends it to Plans without selecting
    // it again.
    dispatch(message.actions.attachInDirectoryFromSelection(elsewhere));
    expect(await outcomeOf('refused')).toBe('failure 0');
    await file('again with it', 'Plans');
    expect(await outcomeOf('again with it')).toBe('success 0');
    await until(() => filesIn('Plans').includes('roof'));
    expect(selection()?.selection).toEqual({});
  });

  test('becomes a record, and goes into another one', async () => {
    const place = { roomId, schemaId: 'defects' };
    select(['wall', 'roof']);
    dispatch(message.actions.createFolderFromSelection({ ...place, loaderId: 'create' }));
    expect(await outcomeOf('create')).toBe('success 0');
    const [folderId = ''] = Object.keys(store.getState().modularFolders.modularFolders);
    // Counts the messages in the record by how often "messagePath" occurs in its properties.
    // Without any, or without the record, it's undefined and not 0.
    const attached = () =>
      JSON.stringify(store.getState().modularFolders.modularFolders[folderId]?.properties).match(/messagePath/g)
        ?.length;
    expect(attached()).toBe(2);
    dispatch(ModularFolderActions.subscribeForRoom({ roomId }));
    // One of the two exists. The record grows from 2 to 3, the loader ends well, and the alert
    // tells of the other.
    select(['crack', 'gone']);
    const more = { folderId, folderTitle: 'Defect', isRoomExternal: false, loaderId: 'attach' };
    dispatch(message.actions.attachToFolderFromSelection({ ...place, ...more }));
    expect(await outcomeOf('attach')).toBe('success 0');
    expect(await toast()).toBe('Some messages could not be attached to this record');
    await until(() => attached() === 3);
    // Taking the flag off a message also takes it out of the record, which goes from 3 back to 2.
    dispatch(message.actions.unflagMessage({ roomId, messageId: 'crack' }));
    await until(() => attached() === 2);

    await until(({ modularFolders }) => modularFolders.roomLoadStatus[roomId] === 'network');
    select(['wall', 'words']);
    network.loseNextAnswer('addModularFolder');
    dispatch(message.actions.createFolderFromSelection({ ...place, loaderId: 'lost' }));
    expect(await outcomeOf('lost')).toBe('success 0');
    // The record from the start of this test and this one. A second attempt that made its own
    // would give 3.
    expect(Object.keys(await backEnd.readAll('modularFolders-projection-2n'))).toHaveLength(2);
  });
});

async function startFilling(directoryId: string, loaderId: string): Promise<void> {
  // Name and content come from the loader id, so a test can find its file among the stored
  // messages.
  const path = `${files.documentsDirectory}${loaderId}.txt`;
  await files.writeText(path, loaderId);
  const file = { contentType: 'document', filename: `${loaderId}.txt`, path } as const;
  const place = { roomId, directoryId, loaderId, source: 'file' } as const;
  // Doesn't wait for the end, so that a test can cut the network or sign out meanwhile.
  dispatch(message.actions.fillDirectoryWithFile({ ...place, files: [file] }));
}

test('photos taken for a folder land in it, and in the conversation when it is gone', async () => {
  const fill = async (directoryId: string, loaderId: string) => {
    await startFilling(directoryId, loaderId);
    return outcomeOf(loaderId);
  };
  // Two mishaps in one go: the first upload fails, and later the answer to the filing is lost.
  // Neither may reach the person or file the photo twice.
  jest.spyOn(files, 'upload').mockRejectedValueOnce(new TransferError('network', 'Gone for a moment'));
  network.loseNextAnswer('addDirectoryFiles');
  expect(await fill(await idOf('Photos'), 'kept')).toBe('success 0');
  // The wall and the roof were there already.
  await until(() => filesIn('Photos').length === 3);
  expect(await fill('removed', 'homeless')).toBe('failure 0');
  expect(await toast()).toBe('An error in classification occurred, please try again later');
  // The file without a folder goes into the conversation after its loader has failed, so both
  // queues have to run empty before the messages are counted.
  await until(({ upload, offlineMessage }) => upload.prepared.length + offlineMessage.queue.length === 0);
  const stored = JSON.stringify(await backEnd.readAll('messages-projection-2n'));
  // Splitting at a name that occurs once gives 2 parts, so 2 means stored exactly once.
  expect([stored.split('"kept.txt"').length, stored.split('"homeless.txt"').length]).toEqual([2, 2]);
});

test('photos that are on their way when somebody signs out are not sent by the next user', async () => {
  const directoryId = await idOf('Photos');
  network.cut();
  await startFilling(directoryId, 'left');
  await identity.signOut();
  await until(({ user }) => user.authState === 'signedOut');
  // Not before the sign-out is through, or the file could still go out in Ben's name.
  network.restore();
  dispatch(directory.DirectoryActions.unsubscribe({ roomId }));
  await signInAs('ann');
  await until(({ loader }) => loader.left?.status === 'failure');
  const { upload, offlineMessage } = store.getState();
  // Kept, still with Ben as sender, and not put into the queue from which Ann's messages go out.
  expect(upload.prepared).toMatchObject([{ senderId: 'ben', message: { file: { filename: 'left.txt' } } }]);
  expect(offlineMessage.queue).toEqual([]);
});

test("photos that the folder has got don't come into the conversation too when nobody heard of it", async () => {
  const countStored = async () =>
    JSON.stringify(await backEnd.readAll('messages-projection-2n')).split('"once.txt"').length - 1;
  // The folder gets the file, but the app isn't told.
  network.loseNextAnswer('addDirectoryFiles');
  await startFilling(await idOf('Photos'), 'once');
  // Asks the back end itself, as the store can't know. Signing out any earlier could stop the file
  // before it's stored, and the test would show nothing.
  while ((await countStored()) === 0) await new Promise((resolve) => setTimeout(resolve, 5));
  await identity.signOut();
  await until(({ loader }) => loader.once?.status === 'failure');
  dispatch(directory.DirectoryActions.unsubscribe({ roomId }));
  await signInAs('ann');
  // As the next start does.
  const left = store.getState().upload.prepared.find(({ message }) => message.file.filename === 'once.txt');
  dispatch(sendFileMessage(left?.message as never));
  // The queue is empty beforehand, so waiting for 0 alone would end before anything was sent.
  await until(({ offlineMessage }) => offlineMessage.queue.length === 1);
  await until(({ offlineMessage }) => offlineMessage.queue.length === 0);
  // Sending what is stored already must not add a second message.
  expect(await countStored()).toBe(1);
});

test('a folder is downloaded by the browser, and its loader ends once either way', async () => {
  // Nothing is opened in the test. The address handed over is kept by the mock and fetched below,
  // to show that it leads to something.
  const open = jest.spyOn(links, 'download').mockResolvedValue();
  const directoryId = await idOf('Photos');
  const download = (loaderId: string, id = directoryId) => {
    dispatch(directory.DirectoryActions.downloadDirectory({ roomId, directoryId: id, loaderId }));
    return outcomeOf(loaderId);
  };
  expect(await download('download')).toBe('success 0');
  expect((await fetch(open.mock.calls[0]?.[0] ?? '')).status).toBe(200);
  expect(await download('lost', 'gone')).toBe('failure 0');
  expect(await toast()).toBe('An error occurred while downloading the directory');
  // Made past the store, so idOf has to wait until the subscription brings it.
  await callAs(backEnd, 'ann', 'addDirectory', { roomId, parentId: top, name: 'Unused' });
  await download('nothing', await idOf('Unused'));
  expect(await toast()).toBe('This folder is empty');
});
