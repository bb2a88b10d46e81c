/*
 * Turns the actions on waiting files into one bucket per place, keyed by the id that
 * `generateContextId` gives. The cases that alter a bucket go through `change`, which builds new
 * objects and leaves the other buckets as they are. A bucket whose list ends up empty keeps
 * neither context, caption nor flags. Signing out brings back the initial state.
 */
import { createReducer } from '@reduxjs/toolkit';
import type { ModernFile } from '../../files/modernFile';
import { generateContextId } from '../../runtime/helpers';
import { UserActions } from '../user/actions';
import {
  addFilesSenderBucket,
  captionSenderBucket,
  closeSenderBucket,
  editFileSenderBucket,
  removeFilesSenderBucket,
} from './actions';
import type { FileBucketState, FileSenderBucket } from './types';

const initialState: FileBucketState = { fileSenderBucketList: {} };

/** Files picked from two folders may share a name; only a file that was replaced has another path. */
function findFile(list: readonly ModernFile[], { path, filename }: ModernFile): number {
  // The whole list is searched by path before any name counts. With a/x.jpg and b/x.jpg, an edit
  // of the second finds index 1, where the name alone would give 0. A file with a new path falls
  // back to the first one of its name.
  const index = list.findIndex((file) => file.path === path);
  return index >= 0 ? index : list.findIndex((file) => file.filename === filename);
}

const getList = ({ fileSenderBucketList }: FileBucketState, id: string) => fileSenderBucketList[id]?.list ?? [];

/** A bucket that is emptied forgets all else. */
const change = (
  { fileSenderBucketList }: FileBucketState,
  id: string,
  { list = fileSenderBucketList[id]?.list ?? [], ...changes }: Partial<FileSenderBucket>,
): FileBucketState => ({
  fileSenderBucketList: {
    ...fileSenderBucketList,
    [id]: list.length > 0 ? { ...fileSenderBucketList[id], ...changes, list } : { list },
  },
});

export const fileBucketReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(addFilesSenderBucket, (state, { payload: { context, files, ...origin } }) => {
      const id = generateContextId(context);
      // New files go behind those already there, and the latest context replaces the one before.
      return change(state, id, { list: [...getList(state, id), ...files], context, ...origin });
    })
    .addCase(captionSenderBucket, (state, { payload: { id, caption } }) => change(state, id, { caption }))
    .addCase(editFileSenderBucket, (state, { payload: { id, file } }) => {
      const list = getList(state, id);
      const replaced = findFile(list, file);
      // The file may have been removed before its edit arrives; the edit then changes nothing and
      // doesn't bring it back.
      if (replaced < 0) return state;
      return change(state, id, { list: list.map((each, index) => (index === replaced ? file : each)) });
    })
    .addCase(removeFilesSenderBucket, (state, { payload: { id, index, emptyAll } }) => {
      // Index 0 is a valid place, so the check is for undefined and not for a falsy value.
      if (id === undefined || (!emptyAll && index === undefined)) return state;
      return change(state, id, { list: emptyAll ? [] : getList(state, id).filter((_file, place) => place !== index) });
    })
    // They stay until all are on their way.
    .addCase(closeSenderBucket, (state, { payload: { id } }) => change(state, id, { isClosed: true }))
    // The next person on this phone neither sees nor sends them.
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState);
});
