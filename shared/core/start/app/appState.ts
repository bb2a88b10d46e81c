import { applicationShell } from 'platform/applicationShell';
import { eventChannel } from 'redux-saga';
import { put, takeEvery } from 'typed-redux-saga';
import { changeAppState } from '../../modules/app';

/** The subscription stays open for the life of the process. */
export function* appStateSaga() {
  const changes = eventChannel<boolean>((emit) => applicationShell.onActiveChange(emit));
  yield* takeEvery(changes, function* (isActive) {
    yield* put(changeAppState(isActive));
  });
}
