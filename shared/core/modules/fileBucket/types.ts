import type { InputPartition } from '../../domain/attachment';
import type { ModernFile } from '../../files/modernFile';
import type { MediaSenderContext } from '../../runtime/helpers';

/** The files that wait to be sent to one place, in the order in which they came. */
export type FileSenderBucket = {
  readonly list: readonly ModernFile[];
  readonly context?: MediaSenderContext;
  readonly caption?: readonly InputPartition[];
  /** The app had ended since they were gathered, or a link had led away: their owner may have come for something else. */
  readonly isReturn?: boolean;
  /** They are on their way. */
  readonly isClosed?: boolean;
};

export type FileBucketState = {
  /** By the id that `generateContextId` gives for the place. */
  fileSenderBucketList: Readonly<Record<string, FileSenderBucket>>;
};

/** The part of the store's state that this domain's selectors read. */
export type FileBucketSlice = { fileBucket: FileBucketState };
