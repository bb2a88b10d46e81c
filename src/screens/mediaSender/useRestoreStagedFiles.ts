import { tabs } from 'platform/tabs';
import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import { fileAllocator, type ModernFile } from 'shared/core/files';
import { DRAFT_STORAGE_KEY, type DraftSlice, DraftStateActions, selectKeptFiles } from 'shared/core/modules/draft';
import {
  addFilesSenderBucket,
  captionSenderBucket,
  type FileBucketSlice,
  getStagedClaim,
  selectFilesCount,
} from 'shared/core/modules/fileBucket';
import type { OfflineMessageSlice } from 'shared/core/modules/offlineMessage';
import { selectSentPaths, UPLOAD_STORAGE_KEY, type UploadSlice } from 'shared/core/modules/upload';
import { selectCurrentUserId, type UserSlice } from 'shared/core/modules/user';
import { BatchActions } from 'shared/core/runtime/batching';
import { generateContextId } from 'shared/core/runtime/helpers';
import { waitForRestored } from 'shared/core/runtime/persistence';
import { runSagaAsPromise } from 'shared/core/runtime/runSagaAsPromise';

async function findExisting(files: readonly ModernFile[]): Promise<readonly ModernFile[]> {
  const exist = await Promise.all(files.map(({ path }) => fileAllocator.exists(path)));
  return files.filter((_, index) => exist[index]);
}

/**
 * A phone ends apps that nobody looks at. What somebody was about to send waits for its place again, with what they had to
 * say about it.
 */
export function useRestoreStagedFiles(): void {
  const store = useStore<DraftSlice & FileBucketSlice & OfflineMessageSlice & UploadSlice & UserSlice>();
  const userId = useSelector(selectCurrentUserId);
  useEffect(() => {
    if (userId === undefined) return;
    const bringBack = async () => {
      await runSagaAsPromise(waitForRestored, DRAFT_STORAGE_KEY);
      await runSagaAsPromise(waitForRestored, UPLOAD_STORAGE_KEY);
      // The app may have ended just after they were sent. Nobody is to send them again.
      const sentPaths = selectSentPaths(store.getState());
      const kept = Object.entries(selectKeptFiles(userId, store.getState()));
      for (const [keptId, { context, caption = [], list }] of kept) {
        if (!context) continue;
        // Earlier versions have kept the photos for a folder under the id of its conversation.
        const id = generateContextId(context);
        // Another tab may still show them.
        if (!(await tabs.claim(getStagedClaim(keptId)))) continue;
        const files = await findExisting(list.filter(({ path }) => !sentPaths.includes(path)));
        const state = store.getState();
        if (selectCurrentUserId(state) !== userId) return;
        if (selectFilesCount(id)(state) > 0) continue;
        const forget = DraftStateActions.keepStaged({ userId, id: keptId, bucket: { list: [] } });
        // They are kept anew as they come back.
        const comeBack = [
          addFilesSenderBucket({ context, files, isReturn: true }),
          captionSenderBucket({ id, caption }),
        ];
        store.dispatch(BatchActions({ actions: files.length > 0 ? [forget, ...comeBack] : [forget] }));
      }
    };
    bringBack().catch((error) => console.error('Cannot bring back what was about to be sent', error));
  }, [store, userId]);
}
