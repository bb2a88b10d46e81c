import { createAction } from '@reduxjs/toolkit';
import type { Draft } from './types';

export const DraftStateActions = {
  /** An empty text leaves nothing to keep. */
  keep: createAction<{ userId: string; roomId: string; text: Draft }>('@draft/KEEP'),
};
