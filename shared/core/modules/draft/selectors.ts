import type { FileSenderBucket } from '../fileBucket/types';
import type { Answer, Draft, DraftSlice } from './types';

const nothing: Draft = [];

/** Only the one who wrote it ever sees it. */
export const selectDraft =
  (userId: string | undefined, id: string) =>
  ({ draft }: Partial<DraftSlice>): Draft =>
    (userId !== undefined && draft?.drafts[userId]?.[id]) || nothing;

/** The id of the message that their text in the room answers. */
export const selectKeptAnswered =
  (userId: string | undefined, roomId: string) =>
  ({ draft }: Partial<DraftSlice>): string | undefined =>
    userId === undefined ? undefined : draft?.answered?.[userId]?.[roomId];

export const selectKeptAnswer = (userId: string, id: string, { draft }: Partial<DraftSlice>): Answer | undefined =>
  draft?.answers?.[userId]?.[id];

export const selectKeptFiles = (
  userId: string | undefined,
  { draft }: Partial<DraftSlice>,
): Readonly<Record<string, FileSenderBucket>> => (userId !== undefined && draft?.staged?.[userId]) || {};

/** Of everybody who uses this device. */
export const selectAllKeptFiles = ({ draft }: Partial<DraftSlice>): readonly FileSenderBucket[] =>
  Object.values(draft?.staged ?? {}).flatMap((own) => Object.values(own));

/** Only the screen that keeps something under an id knows what it is. */
export const selectBegun = <Value extends object>(userId: string | undefined, id: string, { draft }: DraftSlice) =>
  userId === undefined ? undefined : (draft.begun?.[userId]?.[id] as Value | undefined);
