/*
 * Sends the staged files of a place and then leads to where they went. Publishing closes the
 * bucket, waits until the position of each capture is known or given up, and reads the bucket
 * again until it no longer changes. Only then do images get the chosen quality and everything goes
 * to `sendFiles`. Navigation comes last, and only if the screen is still in front.
 */
import { useRef, useState } from 'react';
import { AppState } from 'react-native';
import { useDispatch, useStore } from 'react-redux';
import { InputPartitionHelper, type MentionAwareText } from 'shared/core/domain/inputPartition';
import { type ModernFile, ModernFileHelper, type UploadQuality } from 'shared/core/files';
import { closeSenderBucket, type FileBucketSlice, selectFilesInSenderBucket } from 'shared/core/modules/fileBucket';
import { geolocationService } from 'shared/core/positionWatcher';
import { generateContextId, type MediaSenderContext } from 'shared/core/runtime/helpers';
import { type ScreenNavigationService, useIsInFront, useNavigationService } from 'src/navigation';
import { followShare } from './followShare';
import { sendFiles } from './sendFiles';

/** Once somebody puts the phone away it may end the app: photos then leave without what is still to come. */
async function whileInHand<Answer>(answer: Promise<Answer>): Promise<Answer | undefined> {
  // The promise below replaces this at once, before `finally` reads it.
  let stop = () => {};
  const isPutAway = new Promise<undefined>((resolve) => {
    // Resolves with undefined instead of rejecting, so a photo goes without coordinates rather
    // than failing the whole sending.
    const subscription = AppState.addEventListener('change', (state) => state !== 'active' && resolve(undefined));
    stop = () => subscription.remove();
  });
  // The first to settle wins and a later answer is ignored. The subscription goes away in either
  // case, also when the answer fails.
  return Promise.race([answer, isPutAway]).finally(stop);
}

/** Adds where a capture was made, which may still be on its way. */
async function locate(file: ModernFile): Promise<ModernFile> {
  if (!ModernFileHelper.isMedia(file) || file.coordinatesRequestId === undefined) return file;
  const coordinates = geolocationService.resolveWatchedPositionRequestId(file.coordinatesRequestId);
  // Coordinates that the file already has win, and then there is nothing to wait for.
  return { ...file, coordinates: file.coordinates ?? (await whileInHand(coordinates)) };
}

/** That may take seconds, in which the camera finishes another photo. It goes along. */
async function locateAll(getFiles: () => readonly ModernFile[]): Promise<readonly ModernFile[]> {
  // Holds promises by path, so a file seen in an earlier round is not asked for again.
  const located = new Map<string, Promise<ModernFile>>();
  for (;;) {
    const files = getFiles();
    for (const file of files) if (!located.has(file.path)) located.set(file.path, locate(file));
    const answer = await Promise.all(files.map(({ path }) => located.get(path) as Promise<ModernFile>));
    // Compares the arrays themselves, so `getFiles` must return the same one while nothing
    // changes, or this never ends. If 'late' joins while 'early' is awaited, the first answer of
    // one file is dropped and the next round returns both. A file removed meanwhile is missing
    // from the new list and so from the answer.
    if (getFiles() === files) return answer;
  }
}

type SharedFromOutside = { type: 'shareExtension' };

/** Leads to the place where the files went. */
function followFiles(navigation: ScreenNavigationService, context: Exclude<MediaSenderContext, SharedFromOutside>) {
  const { roomId } = context;
  switch (context.type) {
    case 'room':
      return navigation.leaveFor('Conversation', { roomId, hasSent: true });
    case 'share':
      return navigation.replace('Conversation', { roomId, hasSent: true });
    case 'modularFolder':
      return navigation.leaveFor('ModularFolderDetails', {
        roomId,
        schemaId: context.schemaId,
        folderId: context.modularFolderId,
      });
    case 'directory':
      return navigation.leaveFor('RoomDirectory', { roomId, directoryId: context.directoryId, transition: 'none' });
  }
}

/** Sends all files of the place, once: from then on the screen is busy until it's left. */
export function usePublish(context: MediaSenderContext, mentionAwareText: MentionAwareText, quality: UploadQuality) {
  const dispatch = useDispatch();
  const store = useStore<FileBucketSlice>();
  const navigation = useNavigationService();
  const isInFront = useIsInFront();
  const [isPublishing, setIsPublishing] = useState(false);
  // A ref changes at once, so a second tap before the next render is already turned away.
  const hasBegun = useRef(false);

  const publish = async () => {
    if (hasBegun.current) return;
    hasBegun.current = true;
    setIsPublishing(true);
    dispatch(closeSenderBucket({ id: generateContextId(context) }));
    const partitions = InputPartitionHelper.segmentsToInputPartitions(mentionAwareText.getSegments());
    const caption = InputPartitionHelper.trimInputPartitions(partitions);
    // Reads the store on each call; a list taken from the render would miss later photos.
    const located = await locateAll(() => selectFilesInSenderBucket(generateContextId(context))(store.getState()).list);
    // Set after the waiting, so that photos which joined late get it too.
    const files = located.map((file) => (file.contentType === 'image' ? { ...file, quality } : file));
    sendFiles(dispatch, context, files, caption);
    // A notification may have led elsewhere meanwhile.
    if (!isInFront()) return;
    if (context.type === 'shareExtension') followShare({ roomId: context.roomId, hasSent: true });
    else followFiles(navigation, context);
  };
  return { publish, isPublishing };
}
