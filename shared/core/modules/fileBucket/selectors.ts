import { weakMapMemoize } from '@reduxjs/toolkit';
import type { FileBucketSlice, FileSenderBucket } from './types';

const emptyBucket: FileSenderBucket = Object.freeze({ list: [] });

export const selectFileSenderBuckets = ({ fileBucket }: FileBucketSlice) => fileBucket.fileSenderBucketList;

export const selectFilesInSenderBucket = weakMapMemoize(
  (id: string) =>
    (state: FileBucketSlice): FileSenderBucket =>
      selectFileSenderBuckets(state)[id] ?? emptyBucket,
);

export const selectFilesCount = weakMapMemoize(
  (id: string) => (state: FileBucketSlice) => selectFilesInSenderBucket(id)(state).list.length,
);

/** The id of a place whose files are still to be sent or thrown away. What was shared waits on its own screens. */
export const selectWaitingBucketId = (state: FileBucketSlice): string | undefined =>
  Object.entries(selectFileSenderBuckets(state)).find(
    ([, { list, context, isClosed }]) => list.length > 0 && context && context.type !== 'shareExtension' && !isClosed,
  )?.[0];
