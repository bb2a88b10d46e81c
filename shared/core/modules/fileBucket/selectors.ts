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
