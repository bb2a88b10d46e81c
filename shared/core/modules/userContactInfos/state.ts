import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { LoaderStatus } from '../loader/types';
import { UserActions } from '../user/actions';
import type { UserContactInfos, UserContactInfosState } from './types';

const initialState: UserContactInfosState = {};

/** What was known of a user stays while it is asked for again. */
export const UserContactInfosSlice = createSlice({
  name: 'userContactInfos',
  initialState,
  reducers: {
    getUserContactInfos(state, { payload: { userId } }: PayloadAction<{ userId: string; poolId: string }>) {
      state[userId] = { item: state[userId]?.item, status: LoaderStatus.LOADING };
    },
    userContactInfosSuccess(state, { payload }: PayloadAction<{ userContactInfos: UserContactInfos }>) {
      const item = payload.userContactInfos;
      state[item.userId] = { item, status: LoaderStatus.SUCCESS };
    },
    userContactInfosFailure(state, { payload: { error, userId } }: PayloadAction<{ error: string; userId: string }>) {
      state[userId] = { item: state[userId]?.item, error, status: LoaderStatus.FAILURE };
    },
  },
  extraReducers(builder) {
    // The back end may have revealed more to this user than it does to the next.
    builder.addCase(UserActions.userDisconnectedFromFirebase, () => initialState);
  },
});
