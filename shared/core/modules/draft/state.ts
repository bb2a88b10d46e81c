/*
 * Keeps what people have begun on this device, separately for each user, and persists it under one
 * storage key. The first five cases replace a single entry through `withOwn`, where a missing
 * value stands for nothing to keep. The last one follows the offline bundle: when new records get
 * their ids from the back end, answers and staged files that refer to the device's ids are moved
 * over.
 */
import { createReducer } from '@reduxjs/toolkit';
import { InputPartitionHelper } from '../../domain/inputPartition/inputPartitionHelper';
import { offlineActions } from '../../offline/offlineState';
import { OptimisticHelper } from '../../offline/optimisticHelper';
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
        // A text can be empty without being undefined, so it's converted here. The same goes for a
        // bucket without files further down.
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
      })
      // What was begun for a new record is looked for under the back end's id for it.
      .addCase(offlineActions.replaceOperationTargetId, ({ answers = {}, staged = {} }, { payload }) => {
        const serverIds = OptimisticHelper.pairIds(payload.ids, payload.by);
        // Goes through all users, as the record may have answers from somebody other than the one
        // signed in.
        for (const own of Object.values(answers)) {
          // `Object.entries` has taken its copy before the loop starts, so adding and deleting
          // keys inside it is harmless.
          for (const [id, answer] of Object.entries(own)) {
            // The key is the record's id, a space and the column's id. If 'tmp' became 'r9', the
            // answer under 'tmp title' moves to 'r9 title'.
            const [recordId = ''] = id.split(' ');
            const serverId = serverIds.get(recordId);
            // Records outside this replacement keep their key.
            if (!serverId) continue;
            own[id.replace(recordId, serverId)] = answer;
            delete own[id];
          }
        }
        for (const { context } of Object.values(staged).flatMap((own) => Object.values(own))) {
          if (context?.type !== 'modularFolder') continue;
          // A folder that isn't among the replaced ids keeps the id it has.
          context.modularFolderId = serverIds.get(context.modularFolderId) ?? context.modularFolderId;
        }
      });
  }),
);
