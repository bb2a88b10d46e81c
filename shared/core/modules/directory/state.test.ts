/*
 * Fills the directory state through its own reducer and reads it back through the selectors, so
 * the two are checked against each other. The shared state holds four directories of the room
 * 'site', two of them inside 'photos', and one of 'deck' that must survive a new list for 'site'.
 * The tests derive further states from it instead of changing it.
 */
import type { Directory } from '../../domain/directory';
import { ROOT_DIRECTORY_ID } from '../../domain/directory';
import type { MiniMedia } from '../../domain/miniMedia';
import { UserActions } from '../user/actions';
import { DirectoryStateActions } from './actions';
import * as selectors from './selectors';
import { directoryReducers } from './state';

const makeDirectory = (id: string, more: Partial<Directory> & { messageIds?: string[] } = {}): Directory => ({
  id,
  roomId: 'site',
  name: id,
  parentId: ROOT_DIRECTORY_ID,
  index: 0,
  depth: 1,
  deepestChildDepth: 0,
  files: (more.messageIds ?? []).map((messageId) => ({ messageId, type: 'video' }) as MiniMedia),
  ...more,
});
const idsOf = (directories: readonly Directory[]) => directories.map(({ id }) => id);

const { setForRoom, delete: remove } = DirectoryStateActions;
/**
 * An unknown action on an undefined state yields the initial state, and the given actions are then
 * applied in order. The result sits under `directory`, where the selectors look for it.
 */
const reduce = (...actions: Parameters<typeof directoryReducers>[1][]) => ({
  directory: actions.reduce(directoryReducers, directoryReducers(undefined, { type: 'start' })),
});
const directories = [
  makeDirectory('photos', { index: 1, deepestChildDepth: 2, messageIds: ['wall', 'roof'] }),
  makeDirectory('plans', { messageIds: ['wall'] }),
  makeDirectory('north', { parentId: 'photos', depth: 2, index: 1, messageIds: ['crack', 'door', 'wall'] }),
  makeDirectory('south', { parentId: 'photos', depth: 2 }),
];
const elsewhere = setForRoom({ roomId: 'deck', directories: [makeDirectory('rails', { roomId: 'deck' })] });
const filled = reduce(elsewhere, setForRoom({ roomId: 'site', directories }));

test('a room has its directories as a tree, each with the files below it', () => {
  const read = <Value>(selector: (state: typeof filled) => Value) => selector(filled);
  expect(idsOf(read(selectors.selectRootDirectories('site')))).toEqual(['plans', 'photos']);
  expect(idsOf(read(selectors.selectChildDirectories('site', 'photos')))).toEqual(['south', 'north']);
  // The directory itself comes first, and the order is that of the state: 'north' precedes 'south'
  // although its index is higher.
  expect(idsOf(read(selectors.selectSubDirectoriesOfDirectoryId('photos')))).toEqual(['photos', 'north', 'south']);
  expect(read(selectors.selectSubDirectoriesOfDirectoryId('photos', true))).toEqual([]);
  // 'photos' has 2 files of its own, 'north' adds 3 and 'south' none, which makes 5. 'wall' lies
  // in both and counts twice.
  expect(['photos', 'north', 'gone'].map((id) => read(selectors.selectChildFileCount(id)))).toEqual([5, 3, 0]);
  const depths = [ROOT_DIRECTORY_ID, 'photos', 'north', 'gone'];
  expect(depths.map((id) => read(selectors.selectDirectoryIsMaxDepth(id)))).toEqual([false, false, true, true]);
});

test('a message knows where it is filed, until that directory or the user is gone', () => {
  const filedIn = (messageId: string, state = filled) => selectors.selectDirectoriesOfMessage(messageId)(state);
  expect(idsOf(filedIn('wall'))).toEqual(['photos', 'plans', 'north']);
  // Messages that are filed nowhere share one empty array, so a component that compares by
  // reference doesn't render again.
  expect(filedIn('window')).toBe(filedIn('floor'));
  // Deleting leaves 'plans' in the index by message, so the selector has to pass over ids without
  // a directory.
  expect(
    idsOf(filedIn('wall', reduce(setForRoom({ roomId: 'site', directories }), remove({ directoryId: 'plans' })))),
  ).toEqual(['photos', 'north']);
  const emptied = { directory: directoryReducers(filled.directory, setForRoom({ roomId: 'site', directories: [] })) };
  expect(idsOf(emptied.directory.directories)).toEqual(['rails']);
  expect(filedIn('wall', emptied)).toEqual([]);
  const next = directoryReducers(filled.directory, UserActions.userDisconnectedFromFirebase());
  expect(next).toEqual({ directories: [], loadedRoomIds: [], messageIdToDirectoryIds: {} });
});

test('a name that looks like the top is only a name', () => {
  // Its id and its parentId are the same here, so a count that simply followed parent ids
  // downwards would never end.
  const directory = makeDirectory(ROOT_DIRECTORY_ID, { optimistic: true });
  expect(selectors.selectChildFileCount(ROOT_DIRECTORY_ID)(reduce(DirectoryStateActions.add({ directory })))).toBe(0);
});
