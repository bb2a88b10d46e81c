import { createAction } from '@reduxjs/toolkit';

/** One for every message that somebody sends, whatever becomes of it. */
export const updateSentMessagesCount = createAction<{ roomId: string }>('@message/SENT_MESSAGES_COUNT');
