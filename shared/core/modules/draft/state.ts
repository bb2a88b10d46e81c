import { createReducer } from '@reduxjs/toolkit';
import { InputPartitionHelper } from '../../domain/inputPartition/inputPartitionHelper';
import { offlineActions } from '../../offline/offlineState';
import { OptimisticHelper } from '../../offline/optimisticHelper';
import { persistReducer } from '../../runtime/persistence';
import { DraftStateActions } from './actions';
import type { DraftState } from './types';

export const DRAFT_STORAGE_KEY = 'draft';

const initialState: DraftState = { drafts: {} };

/** Signing out changes nothing here: whoever began to write finds it again. */
export const draftReducer = persistReducer(
  { key: DRAFT_STORAGE_KEY, version: 0, gathered: ['drafts', 'answered', 'answers', 'staged', 'begun'] },
  createReducer(initialState, (builder) => {
    builder.addCase(DraftStateActions.keep, ({ drafts, ...state }, { payload: { userId, id, text } }): DraftState => {
      const { [id]: _, ...others } = drafts[userId] ?? {};
      const own = InputPartitionHelper.isEmpty(text) ? others : { ...others, [id]: text };
      return { ...state, drafts: { ...drafts, [userId]: own } };
    });
    builder.addCase(DraftStateActions.keepAnswered, (state, { payload: { userId, roomId, messageId } }): DraftState => {
      const { [roomId]: _, ...others } = state.answered?.[userId] ?? {};
      const own = messageId === undefined ? others : { ...others, [roomId]: messageId };
      return { ...state, answered: { ...state.answered, [userId]: own } };
    });
    builder.addCase(DraftStateActions.keepAnswer, (state, { payload: { userId, id, answer } }): DraftState => {
      const { [id]: _, ...others } = state.answers?.[userId] ?? {};
      const own = answer ? { ...others, [id]: answer } : others;
      return { ...state, answers: { ...state.answers, [userId]: own } };
    });
    builder.addCase(DraftStateActions.keepBegun, (state, { payload: { userId, id, value } }): DraftState => {
      const { [id]: _, ...others } = state.begun?.[userId] ?? {};
      const own = value ? { ...others, [id]: value } : others;
      return { ...state, begun: { ...state.begun, [userId]: own } };
    });
    builder.addCase(DraftStateActions.keepStaged, (state, { payload: { userId, id, bucket } }): DraftState => {
      const { [id]: _, ...others } = state.staged?.[userId] ?? {};
      const own = bucket.list.length === 0 ? others : { ...others, [id]: bucket };
      return { ...state, staged: { ...state.staged, [userId]: own } };
    });
    // What was begun for a new record is looked for under the back end's id for it.
    builder.addCase(offlineActions.replaceOperationTargetId, ({ answers = {}, staged = {} }, { payload }) => {
      const serverIds = OptimisticHelper.pairIds(payload.ids, payload.by);
      for (const own of Object.values(answers)) {
        for (const [id, answer] of Object.entries(own)) {
          const [recordId = ''] = id.split(' ');
          const serverId = serverIds.get(recordId);
          if (!serverId) continue;
          own[id.replace(recordId, serverId)] = answer;
          delete own[id];
        }
      }
      for (const { context } of Object.values(staged).flatMap((own) => Object.values(own))) {
        if (context?.type !== 'modularFolder') continue;
        context.modularFolderId = serverIds.get(context.modularFolderId) ?? context.modularFolderId;
      }
    });
  }),
);
