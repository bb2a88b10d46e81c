/*
 * Drives updateCheckSaga with fake timers through the store and counts how often the mocked alert
 * is asked for after each absence.
 */
import { changeAppState } from '../../modules/app';
import { displayUpdateAlert } from '../../modules/forcedUpdate';
import { getStore, injectSaga } from '../../runtime/store';
import { updateCheckSaga } from './updateCheck';

jest.mock('../../modules/forcedUpdate', () => ({ displayUpdateAlert: jest.fn(async () => {}) }));

const LIMIT = 600_000;

test('whoever comes back after more than ten minutes is checked again', async () => {
  jest.useFakeTimers();
  const check = jest.mocked(displayUpdateAlert);
  injectSaga(updateCheckSaga);
  // Twenty minutes in the foreground bring no second check: time counts only on a return.
  await jest.advanceTimersByTimeAsync(2 * LIMIT);
  expect(check).toHaveBeenCalledTimes(1);

  const { dispatch } = getStore();
  const stayAway = async (...spans: number[]) => {
    check.mockClear();
    // Two spans report the departure twice, and the first report sets the time: 600,000 + 1 ms.
    for (const span of spans) {
      dispatch(changeAppState(false));
      await jest.advanceTimersByTimeAsync(span);
    }
    dispatch(changeAppState(true));
    await jest.advanceTimersByTimeAsync(0);
    return check.mock.calls.length;
  };
  // Exactly the limit isn't enough.
  expect(await stayAway(LIMIT)).toBe(0);
  expect(await stayAway(LIMIT + 1)).toBe(1);
  // A phone may say twice that the app is away.
  expect(await stayAway(LIMIT, 1)).toBe(1);
});
