import { call, put, race, take, takeLatest } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { UserActions } from '../user/actions';
import { UserContactInfosSlice } from './state';

const { getUserContactInfos, userContactInfosFailure, userContactInfosSuccess } = UserContactInfosSlice.actions;

export function* fetchUserContactInfo({ payload }: ReturnType<typeof getUserContactInfos>) {
  try {
    const userContactInfos = yield* call(Api.getUserContactInfo, payload);
    yield* put(userContactInfosSuccess({ userContactInfos }));
  } catch (error) {
    if (!(error instanceof Error)) return;
    yield* put(userContactInfosFailure({ error: error.message, userId: payload.userId }));
  }
}

/** One sheet is open at a time: whom it showed before is of no interest any more. */
export function* userContactInfoSaga() {
  yield* takeLatest(getUserContactInfos, function* (action) {
    // On a slow network the answer may come when somebody else has signed in.
    yield* race([call(fetchUserContactInfo, action), take(UserActions.userDisconnectedFromFirebase)]);
  });
}
