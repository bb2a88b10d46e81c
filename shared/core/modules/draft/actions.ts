import { createAction } from '@reduxjs/toolkit';
import type { FileSenderBucket } from '../fileBucket/types';
import type { Answer, Draft } from './types';

export const DraftStateActions = {
  /** An empty text leaves nothing to keep. */
  keep: createAction<{ userId: string; id: string; text: Draft }>('@draft/KEEP'),
  /** Without a message, what is written in the room answers none. */
  keepAnswered: createAction<{ userId: string; roomId: string; messageId?: string }>('@draft/KEEP_ANSWERED'),
  /** Without an answer, the record has it. */
  keepAnswer: createAction<{ userId: string; id: string; answer?: Answer }>('@draft/KEEP_ANSWER'),
  /** Without a value, it's finished or thrown away. */
  keepBegun: createAction<{ userId: string; id: string; value?: object }>('@draft/KEEP_BEGUN'),
  /** Those of an empty bucket have been sent or thrown away. */
  keepStaged: createAction<{ userId: string; id: string; bucket: FileSenderBucket }>('@draft/KEEP_STAGED'),
};
