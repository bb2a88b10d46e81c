import type { InputPartition } from '../../domain/attachment';
import type { FileSenderBucket } from '../fileBucket/types';

export type Draft = readonly InputPartition[];

/** What somebody was writing into a record, and what stood there before. */
export type Answer = { readonly before: string; readonly text: string };

export type StagedFiles = Readonly<Record<string, FileSenderBucket>>;

/** What people have begun to write on this device: by user id, then by the id of the room. */
export type DraftState = {
  drafts: Readonly<Record<string, Readonly<Record<string, Draft>>>>;
  /** The messages that they are answering: by user id, then by room id. */
  answered?: Readonly<Record<string, Readonly<Record<string, string>>>>;
  /** Of fields that they haven't left yet: by user id, then by the ids of the record and its column. */
  answers?: Readonly<Record<string, Readonly<Record<string, Answer>>>>;
  /** The photos and films that they have taken or chosen: by user id, then by the id of the bucket. */
  staged?: Readonly<Record<string, StagedFiles>>;
  /** What else they have half made, in the words of its screen: by user id, then by what it is. */
  begun?: Readonly<Record<string, Readonly<Record<string, object>>>>;
};

/** The part of the store's state that this domain's selectors read. */
export type DraftSlice = { draft: DraftState };
