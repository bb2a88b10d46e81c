/*
 * Derives the bucket's id from the upload context, follows the files under that id and notes in
 * the camera state whether this kind of place gathers several shots.
 */
import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { selectFilesInSenderBucket } from 'shared/core/modules/fileBucket';
import { generateContextId, type MediaSenderContext } from 'shared/core/runtime/helpers';
import { CameraSignalContext, useSafeContext } from '../state';

const MULTI_SHOT_TYPES: readonly MediaSenderContext['type'][] = ['room', 'modularFolder', 'directory'];

/** What waits already to be sent to the same place. */
export function useMultiShotParams(uploadContext: MediaSenderContext) {
  const { isMultiShotEnabled } = useSafeContext(CameraSignalContext);
  const contextId = generateContextId(uploadContext);
  const { list: files } = useSelector(selectFilesInSenderBucket(contextId));
  const { type } = uploadContext;
  // The signal is written after rendering, since a write during it could make other components
  // update in the middle of a render.
  useEffect(() => {
    isMultiShotEnabled.value = MULTI_SHOT_TYPES.includes(type);
  }, [isMultiShotEnabled, type]);
  // A single waiting file is enough for hasMultipleShots.
  return { contextId, files, hasMultipleShots: files.length > 0 };
}
