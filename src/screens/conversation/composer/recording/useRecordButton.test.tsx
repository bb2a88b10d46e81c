import { act, renderHook } from '@testing-library/react-native';
import { devicePermissions } from 'platform/permissions';
import { useRecordButton } from './useRecordButton';

jest.mock('shared/core/modules/notifications', () => ({ HapticService: { renderFeedback: async () => {} } }));
jest.mock('shared/components/permissionRequester', () => ({ usePermissionRequester: () => async () => 'granted' }));

/** Longer than a finger is down before it counts as holding. */
const settle = () => act(() => new Promise((resolve) => setTimeout(resolve, 30)));

/** A recorder that starts and stops when the test says so. The stopwatch stands at `length`. */
async function press(length: number) {
  const log: string[] = [];
  let onStarted: (isRecording: boolean) => void = () => {};
  let onStopped: () => void = () => {};
  const options = {
    longPressTimer: 10,
    minimumRecordLength: 500,
    startRecording: () =>
      new Promise<boolean>((resolve) => {
        log.push('start');
        onStarted = resolve;
      }),
    stopRecording: () =>
      new Promise<void>((resolve) => {
        log.push('send');
        onStopped = resolve;
      }),
    discardRecord: async () => void log.push('discard'),
  };
  const timer = { current: { currentMilliseconds: length } };
  const { result } = await renderHook(() => useRecordButton(options, timer));
  const steps = {
    async down() {
      await act(() => result.current.touchDown());
      await settle();
    },
    up: () => act(async () => result.current.touchUp()),
    started: (isRecording: boolean) => act(async () => onStarted(isRecording)),
    stopped: () => act(async () => onStopped()),
  };
  await steps.down();
  return { log, steps, result };
}

beforeEach(() => Object.assign(devicePermissions, { statusOf: async () => 'granted' }));

test.each([
  [1000, 'start send'],
  [300, 'start discard'],
])('what was recorded for %i ms ends in: %s', async (length, expected) => {
  const { log, steps } = await press(length);
  await steps.started(true);
  await steps.up();
  expect(log.join(' ')).toBe(expected);
});

test('a finger that leaves before the recorder runs discards, and the next one records anew', async () => {
  const { log, steps, result } = await press(1000);
  await steps.up();
  await steps.started(false);
  expect(log).toEqual(['start', 'discard']);
  await steps.down();
  await steps.started(true);
  expect(result.current.recordingState).toBe('started');
});

test('a tap while a message is being finished leaves it alone', async () => {
  const { log, steps, result } = await press(1000);
  await steps.started(true);
  await steps.up();
  await act(() => result.current.touchDown());
  await steps.up();
  await steps.stopped();
  expect(log).toEqual(['start', 'send']);
  expect(result.current.recordingState).toBe('stopped');
});
