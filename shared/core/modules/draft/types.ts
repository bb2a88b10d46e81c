import type { InputPartition } from '../../domain/attachment';
import type { ByUser } from '../../runtime/byUser';
import type { FileSenderBucket } from '../fileBucket/types';

export type Draft = readonly InputPartition[];

/** What somebody was writing into a record, and what stood there before. */
export type Answer = {
  readonly before: string;
  readonly text: string;
  /** Where the next start hands it over. Absent for a room's own record, and where a colleague has written meanwhile. */
  readonly record?: { readonly roomId: string; readonly schemaId: string };
};

/** What people have half made on this device. */
export type DraftState = {
  /** What they are writing, by room id. */
  drafts: ByUser<Draft>;
  /** The messages that they are answering with it, by room id. */
  answered?: ByUser<string>;
  /** What they have typed into fields of records and not left yet, by the ids of the record and its column. */
  answers?: ByUser<Answer>;
  /** The photos and films that they have taken or chosen, by the id of the bucket. */
  staged?: ByUser<FileSenderBucket>;
  /** All else, in the words of its screen: by what it is. */
  begun?: ByUser<object>;
};

/** The part of the store's state that this domain's selectors read. */
export type DraftSlice = { draft: DraftState };
