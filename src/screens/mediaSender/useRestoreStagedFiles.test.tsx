/*
 * Runs the hook with the real reducers and sagas. Two photos are kept under the conversation's id
 * 'site' although their context is the folder 'plans', and one of them is already being sent. The
 * other must turn up in the folder's bucket and be all that is kept afterwards.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { ModernFileHelper } from 'shared/core/files';
import { type DraftSlice, DraftStateActions, draftReducer, selectKeptFiles } from 'shared/core/modules/draft';
import { type FileBucketSlice, fileBucketReducers, fileBucketSagas } from 'shared/core/modules/fileBucket';
import { offlineMessageReducers } from 'shared/core/modules/offlineMessage';
import { uploadReducers } from 'shared/core/modules/upload';
import { UploadStateActions } from 'shared/core/modules/upload/actions';
import { UserActions, userReducers } from 'shared/core/modules/user';
import { getStore, injectReducer, injectSaga } from 'shared/core/runtime/store';
import { useRestoreStagedFiles } from './useRestoreStagedFiles';

jest.mock('platform/storage', () => ({
  storage: new (jest.requireActual('shared/core/offline/testStorage').TestStorage)(),
}));
// Each file is said to exist, so the sent photo can only drop out through `selectSentPaths`.
jest.mock('platform/files', () => ({
  files: { documentsDirectory: 'file:///', cachesDirectory: 'file:///', exists: async () => true },
}));

test("photos for a folder that were kept among its conversation's come back once, for the folder", async () => {
  injectReducer('draft', draftReducer);
  injectReducer('fileBucket', fileBucketReducers);
  injectReducer('offlineMessage', offlineMessageReducers);
  injectReducer('upload', uploadReducers);
  injectReducer('user', userReducers);
  injectSaga(fileBucketSagas);
  const store = getStore<DraftSlice & FileBucketSlice>();
  // Without a user id the hook returns early. The upload and the kept files below belong to the
  // same 'ann'.
  store.dispatch(UserActions.userConnectedToFirebase({ userAuth: { uid: 'ann', email: null, phoneNumber: null } }));
  const context = {
    type: 'directory',
    roomId: 'site',
    directoryId: 'plans',
    loaderId: 'fill',
    source: 'camera',
  } as const;
  const list = [ModernFileHelper.image('wall.jpg', 'file:///wall.jpg', { quality: 'hd' })];
  const sent = ModernFileHelper.image('roof.jpg', 'file:///roof.jpg', { quality: 'hd' });
  const message = { roomId: 'site', optimisticId: 'roof', file: sent };
  // Makes the path of roof.jpg a sent one, so it must not come back although it is still in the
  // kept list.
  store.dispatch(UploadStateActions.prepare([{ senderId: 'ann', message }]));
  const bucket = { context, list: [...list, sent] };
  // The id differs from 'site-plans', which the context generates. The hook has to go by the
  // context and clear the entry under 'site'.
  store.dispatch(DraftStateActions.keepStaged({ userId: 'ann', id: 'site', bucket }));

  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  await renderHook(useRestoreStagedFiles, { wrapper });
  // Restoring takes several asynchronous steps after the first render, so the bucket is checked
  // until it fits.
  await waitFor(() =>
    expect(store.getState().fileBucket.fileSenderBucketList).toMatchObject({ 'site-plans': { list } }),
  );
  // The hook clears the old entry, so this one was written anew. An entry left under 'site' would
  // make two and fail the match.
  expect(Object.values(selectKeptFiles('ann', store.getState()))).toMatchObject([{ context, list }]);
});
