import { createAction } from '@reduxjs/toolkit';
import type { Draft } from './types';

export const DraftStateActions = {
  /** An empty text leaves nothing to keep. */
  keep: createAction<{ userId: string; id: string; text: Draft }>('@draft/KEEP'),
  /** Without a message, what is written in the room answers none. */
  keepAnswered: createAction<{ userId: string; roomId: string; messageId?: string }>('@draft/KEEP_ANSWERED'),
};
