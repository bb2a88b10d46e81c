import { createReducer } from '@reduxjs/toolkit';
import { InputPartitionHelper } from '../../domain/inputPartition/inputPartitionHelper';
import { withOwn } from '../../runtime/byUser';
import { persistReducer } from '../../runtime/persistence';
import type { FileSenderBucket } from '../fileBucket/types';
import { DraftStateActions } from './actions';
import type { Draft, DraftState } from './types';

export const DRAFT_STORAGE_KEY = 'draft';

const initialState: DraftState = { drafts: {} };

/** Signing out changes nothing here: whoever began to write finds it again. */
export const draftReducer = persistReducer(
  { key: DRAFT_STORAGE_KEY, version: 0, gathered: ['drafts', 'answered', 'answers', 'staged', 'begun'] },
  createReducer(initialState, (builder) => {
    builder
      .addCase(DraftStateActions.keep, (state, { payload: { userId, id, text } }): DraftState => {
        const draft = InputPartitionHelper.isEmpty(text) ? undefined : text;
        return { ...state, drafts: withOwn<Draft>(state.drafts, userId, id, draft) };
      })
      .addCase(DraftStateActions.keepAnswered, (state, { payload: { userId, roomId, messageId } }): DraftState => {
        return { ...state, answered: withOwn(state.answered, userId, roomId, messageId) };
      })
      .addCase(DraftStateActions.keepAnswer, (state, { payload: { userId, id, answer } }): DraftState => {
        return { ...state, answers: withOwn(state.answers, userId, id, answer) };
      })
      .addCase(DraftStateActions.keepBegun, (state, { payload: { userId, id, value } }): DraftState => {
        return { ...state, begun: withOwn(state.begun, userId, id, value) };
      })
      .addCase(DraftStateActions.keepStaged, (state, { payload: { userId, id, bucket } }): DraftState => {
        const staged = bucket.list.length === 0 ? undefined : bucket;
        return { ...state, staged: withOwn<FileSenderBucket>(state.staged, userId, id, staged) };
      });
  }),
);
