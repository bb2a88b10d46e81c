import { tabs } from 'platform/tabs';
import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import type { InputPartition } from 'shared/core/domain/attachment';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import { fileAllocator, type ModernFile } from 'shared/core/files';
import { DRAFT_STORAGE_KEY, type DraftSlice, DraftStateActions, selectKeptFiles } from 'shared/core/modules/draft';
import {
  addFilesSenderBucket,
  captionSenderBucket,
  type FileBucketSlice,
  getKeptId,
  getStagedClaim,
  selectFilesInSenderBucket,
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

/** Two tabs may have ended with files for the same place. */
function joinCaptions(first: readonly InputPartition[] = [], second: readonly InputPartition[]) {
  const isBetween = !InputPartitionHelper.isEmpty(first) && !InputPartitionHelper.isEmpty(second);
  return [...first, ...(isBetween ? [InputPartitionHelper.textToInputPartition('\n')] : []), ...second];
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
      const found = [];
      for (const [keptId, bucket] of Object.entries(selectKeptFiles(userId, store.getState()))) {
        // Another tab may still show them.
        if (!bucket.context || !(await tabs.claim(getStagedClaim(keptId)))) continue;
        const files = await findExisting(bucket.list.filter(({ path }) => !sentPaths.includes(path)));
        found.push({ ...bucket, context: bucket.context, keptId, files });
      }
      const state = store.getState();
      if (selectCurrentUserId(state) !== userId) return;
      const captions = new Map<string, readonly InputPartition[]>();
      const actions = found.flatMap(({ keptId, context, files, caption = [] }) => {
        // Earlier versions have kept the photos for a folder under the id of its conversation.
        const id = generateContextId(context);
        const present = selectFilesInSenderBucket(id)(state);
        if (present.list.length > 0 && keptId === getKeptId(id)) return [];
        const forget = DraftStateActions.keepStaged({ userId, id: keptId, bucket: { list: [] } });
        if (files.length === 0) return [forget];
        captions.set(id, joinCaptions(captions.get(id) ?? present.caption, caption));
        // They are kept anew as they come back.
        return [forget, addFilesSenderBucket({ context, files, isReturn: true })];
      });
      const captioning = Array.from(captions, ([id, caption]) => captionSenderBucket({ id, caption }));
      // Whoever comes back to them finds all of a place at once.
      if (actions.length > 0) store.dispatch(BatchActions({ actions: [...actions, ...captioning] }));
    };
    bringBack().catch((error) => console.error('Cannot bring back what was about to be sent', error));
  }, [store, userId]);
}
