import { createReducer } from '@reduxjs/toolkit';
import type { ModernFile } from '../../files/modernFile';
import { UserActions } from '../user/actions';
import { addFilesSenderBucket, editFileSenderBucket, removeFilesSenderBucket } from './actions';
import type { FileBucketState } from './types';

const initialState: FileBucketState = { fileSenderBucketList: {} };

/** Files picked from two folders may share a name; only a file that was replaced has another path. */
function findFile(list: readonly ModernFile[], { path, filename }: ModernFile): number {
  const index = list.findIndex((file) => file.path === path);
  return index >= 0 ? index : list.findIndex((file) => file.filename === filename);
}

const getList = ({ fileSenderBucketList }: FileBucketState, id: string) => fileSenderBucketList[id]?.list ?? [];

const replaceList = (
  { fileSenderBucketList }: FileBucketState,
  id: string,
  list: readonly ModernFile[],
): FileBucketState => ({ fileSenderBucketList: { ...fileSenderBucketList, [id]: { list } } });

export const fileBucketReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(addFilesSenderBucket, (state, { payload: { id, files } }) =>
      replaceList(state, id, [...getList(state, id), ...files]),
    )
    .addCase(editFileSenderBucket, (state, { payload: { id, file } }) => {
      const list = getList(state, id);
      const replaced = findFile(list, file);
      if (replaced < 0) return state;
      return replaceList(
        state,
        id,
        list.map((each, index) => (index === replaced ? file : each)),
      );
    })
    .addCase(removeFilesSenderBucket, (state, { payload: { id, index, emptyAll } }) => {
      if (id === undefined || (!emptyAll && index === undefined)) return state;
      return replaceList(state, id, emptyAll ? [] : getList(state, id).filter((_file, place) => place !== index));
    })
    // The next person on this phone neither sees nor sends them.
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState);
});
