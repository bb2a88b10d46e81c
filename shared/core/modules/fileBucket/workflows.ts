import { tabs } from 'platform/tabs';
import { videoThumbnails } from 'platform/videoThumbnails';
import { call, put, select, spawn, takeEvery } from 'typed-redux-saga';
import { fileAllocator } from '../../files/fileAllocator';
import { type ModernFile, ModernFileHelper, type ModernVideo } from '../../files/modernFile';
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { geolocationService } from '../../positionWatcher';
import { withoutHurry } from '../../runtime/batching';
import { uuid } from '../../runtime/device';
import { generateContextId } from '../../runtime/helpers';
import { DraftStateActions } from '../draft/actions';
import { selectAllKeptFiles } from '../draft/selectors';
import { selectCurrentUserId } from '../user/selectors';
import { addFilesSenderBucket, captionSenderBucket, editFileSenderBucket, removeFilesSenderBucket } from './actions';
import { selectFileSenderBuckets, selectFilesInSenderBucket } from './selectors';
import { stagedFiles } from './stagedFiles';
import type { FileBucketState, FileSenderBucket } from './types';

async function createThumbnail(path: string): Promise<string> {
  const picture = await videoThumbnails.create(path);
  return fileAllocator.permanentFromExternallyAllocatedDevicePath(picture, { name: 'generateThumbnailSaga' });
}

function* generateThumbnailSaga(id: string, { path }: ModernVideo) {
  const thumbnail = yield* call(createThumbnail, path);
  // The video may have changed by now, or be gone.
  const { list } = yield* select(selectFilesInSenderBucket(id));
  const file = list.find((each) => each.path === path);
  if (file?.contentType === 'video') yield* put(editFileSenderBucket({ id, file: { ...file, thumbnail } }));
  else yield* call([fileAllocator, 'delete'], thumbnail);
}

export function* generateThumbnailSagas() {
  yield* takeEvery(addFilesSenderBucket, function* ({ payload: { context, files } }) {
    const id = generateContextId(context);
    for (const file of files) {
      if (file.contentType !== 'video' || file.thumbnail) continue;
      try {
        yield* generateThumbnailSaga(id, file);
      } catch (error) {
        console.error('Cannot make the thumbnail of a video', error);
      }
    }
  });
}

const getThumbnails = (buckets: FileBucketState['fileSenderBucketList']): string[] =>
  Object.values(buckets).flatMap(({ list }) =>
    list.flatMap((file) => (file.contentType === 'video' && file.thumbnail ? [file.thumbnail] : [])),
  );

/** By the time that a workflow hears of a removal, the store has forgotten what was removed. */
export function* clearThumbnailSagas() {
  let known = getThumbnails(yield* select(selectFileSenderBuckets));
  yield* takeEvery([addFilesSenderBucket, editFileSenderBucket, removeFilesSenderBucket], function* () {
    const kept = getThumbnails(yield* select(selectFileSenderBuckets));
    const removed = known.filter((path) => !kept.includes(path));
    known = kept;
    for (const path of removed) {
      try {
        yield* call([fileAllocator, 'delete'], path);
      } catch (error) {
        console.error('Cannot delete the thumbnail of a video', error);
      }
    }
  });
}

/**
 * Where a capture was made is known a moment after it, and only to this run of the app, which may end before the file
 * leaves.
 */
export function* notePlacesSagas() {
  yield* takeEvery(addFilesSenderBucket, function* ({ payload: { context, files } }) {
    const id = generateContextId(context);
    for (const file of files) {
      if (!ModernFileHelper.isMedia(file) || file.coordinatesRequestId === undefined) continue;
      const { coordinatesRequestId } = file;
      const coordinates = yield* call(async () => geolocationService.watchedPositionRequests.get(coordinatesRequestId));
      const { list } = yield* select(selectFilesInSenderBucket(id));
      const current = list.find(({ path }) => path === file.path);
      if (coordinates && current)
        yield* put(editFileSenderBucket({ id, file: { ...current, coordinates } as ModernFile }));
    }
  });
}

const getPaths = (files: readonly ModernFile[]) => files.map(({ path }) => path);

export function* noteStagedFilesSagas() {
  yield* takeEvery(addFilesSenderBucket, function* ({ payload: { files } }) {
    // After a start, some may not be back in their buckets yet, and those of others wait until their owner signs in.
    const buckets = [...(yield* select(selectAllKeptFiles)), ...Object.values(yield* select(selectFileSenderBuckets))];
    const waiting = buckets.flatMap(({ list }) => getPaths(list));
    yield* call(stagedFiles.add, getPaths(files), waiting);
  });
}

type BucketChange = ReturnType<
  | typeof addFilesSenderBucket
  | typeof captionSenderBucket
  | typeof editFileSenderBucket
  | typeof removeFilesSenderBucket
>;

const ownId = uuid();

/** Another tab may gather files for the same place: each keeps its own. */
export const getKeptId = (id: string) => `${id} ${ownId}`;

/** For the tab that shows the files of a bucket: no other one brings them back. */
export const getStagedClaim = (keptId: string) => `staged ${keptId}`;

/** The next start doesn't know the ids that this device has given to records. */
function* toLastingContext(context: FileSenderBucket['context']) {
  if (context?.type !== 'modularFolder') return context;
  const modularFolderId = yield* select(offlineReduxBundle.selectCorrespondingId(context.modularFolderId));
  return { ...context, modularFolderId };
}

/** Buckets end with the app. What somebody has gathered in them doesn't. */
function* keepForOwner({ payload }: BucketChange) {
  const id = 'context' in payload ? generateContextId(payload.context) : payload.id;
  const userId = yield* select(selectCurrentUserId);
  if (id === undefined || userId === undefined) return;
  const bucket = yield* select(selectFilesInSenderBucket(id));
  // What another app has shared is kept until it's sent or dropped.
  if (bucket.context?.type === 'shareExtension') return;
  const keptId = getKeptId(id);
  if (bucket.list.length === 0) tabs.release(getStagedClaim(keptId));
  else tabs.claim(getStagedClaim(keptId)).catch(console.error);
  const context = yield* toLastingContext(bucket.context);
  const keep = DraftStateActions.keepStaged({ userId, id: keptId, bucket: { ...bucket, context } });
  yield* put('caption' in payload ? withoutHurry(keep) : keep);
}

export function* keepStagedFilesSagas() {
  yield* takeEvery(
    [addFilesSenderBucket, captionSenderBucket, editFileSenderBucket, removeFilesSenderBucket],
    keepForOwner,
  );
}

export function* fileBucketSagas() {
  yield* spawn(keepStagedFilesSagas);
  yield* spawn(noteStagedFilesSagas);
  yield* spawn(notePlacesSagas);
  yield* spawn(generateThumbnailSagas);
  yield* spawn(clearThumbnailSagas);
}
