import { applicationShell } from 'platform/applicationShell';
import { call, take } from 'typed-redux-saga';
import { changeAppState } from '../../modules/app';
import { displayUpdateAlert } from '../../modules/forcedUpdate';

const LONG_ABSENCE_MS = 10 * 60 * 1000;

/** Checks at the start, and again when somebody comes back after more than ten minutes. */
export function* updateCheckSaga() {
  yield* call(applicationShell.untilFirstScreen);
  yield* call(displayUpdateAlert);
  let leftAt = Date.now();
  let wasActive = true;
  while (true) {
    const { payload: isActive } = yield* take(changeAppState);
    if (isActive === wasActive) continue;
    if (isActive && Date.now() - leftAt > LONG_ABSENCE_MS) yield* call(displayUpdateAlert);
    if (!isActive) leftAt = Date.now();
    wasActive = isActive;
  }
}
