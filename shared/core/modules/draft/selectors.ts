import type { Draft, DraftSlice } from './types';

const nothing: Draft = [];

/** Only the one who wrote it ever sees it. */
export const selectDraft =
  (userId: string | undefined, id: string) =>
  ({ draft }: Partial<DraftSlice>): Draft =>
    (userId !== undefined && draft?.drafts[userId]?.[id]) || nothing;
