import type { ModernFile } from '../../files/modernFile';

/** The files that wait to be sent to one place, in the order in which they came. */
export type FileSenderBucket = { readonly list: readonly ModernFile[] };

export type FileBucketState = {
  /** By the id that `generateContextId` gives for the place. */
  fileSenderBucketList: Readonly<Record<string, FileSenderBucket>>;
};

/** The part of the store's state that this domain's selectors read. */
export type FileBucketSlice = { fileBucket: FileBucketState };
