/*
 * Plays a finger and a recorder against useRecordButton and checks the order in which it starts,
 * sends and discards. The helper press mounts the hook, holds the finger down until the recorder
 * has been asked, and returns the steps by which a test lets the recorder start, fail or finish.
 * Since those promises settle on command, each test can place a touch exactly between two states.
 */
import { act, renderHook } from '@testing-library/react-native';
import { devicePermissions } from 'platform/permissions';
import { useRecordButton } from './useRecordButton';

// Feedback must still return a promise, because the hook calls catch on it.
jest.mock('shared/core/modules/notifications', () => ({ HapticService: { renderFeedback: async () => {} } }));
jest.mock('shared/components/permissionRequester', () => ({ usePermissionRequester: () => async () => 'granted' }));

/** Longer than a finger is down before it counts as holding. */
const settle = () => act(() => new Promise((resolve) => setTimeout(resolve, 30)));

/** A recorder that starts and stops when the test says so. The stopwatch stands at `length`. */
async function press(length: number) {
  const log: string[] = [];
  // These do nothing until the hook has called startRecording or stopRecording, which put the
  // resolvers of their promises here. A step taken earlier has no effect.
  let onStarted: (isRecording: boolean) => void = () => {};
  let onRefused: (error: Error) => void = () => {};
  let onStopped: () => void = () => {};
  const options = {
    longPressTimer: 10,
    minimumRecordLength: 500,
    startRecording: () =>
      new Promise<boolean>((resolve, reject) => {
        log.push('start');
        onStarted = resolve;
        onRefused = reject;
      }),
    stopRecording: () =>
      new Promise<void>((resolve) => {
        log.push('send');
        onStopped = resolve;
      }),
    discardRecord: async () => void log.push('discard'),
  };
  // Stands in for the counter's ref. The length is fixed, so no test has to wait for as long as it
  // claims to record.
  const timer = { current: { currentMilliseconds: length } };
  const { result } = await renderHook(() => useRecordButton(options, timer));
  const steps = {
    async down() {
      await act(() => result.current.touchDown());
      await settle();
    },
    up: () => act(async () => result.current.touchUp()),
    started: (isRecording: boolean) => act(async () => onStarted(isRecording)),
    refused: () => act(async () => onRefused(new Error('In use'))),
    stopped: () => act(async () => onStopped()),
  };
  await steps.down();
  return { log, steps, result };
}

// Set anew each time because one test below replaces statusOf with a slow answer.
beforeEach(() => Object.assign(devicePermissions, { statusOf: async () => 'granted' }));

// The limit is 500 ms: 1000 is long enough to be sent, 300 counts as a mistake and is discarded.
test.each([
  [1000, 'start send'],
  [300, 'start discard'],
])('what was recorded for %i ms ends in: %s', async (length, expected) => {
  const { log, steps } = await press(length);
  await steps.started(true);
  await steps.up();
  expect(log.join(' ')).toBe(expected);
});

// Lifting during 'starting' discards at once. The recorder then answers false, which must not
// bring back 'started' or block the next press.
test('a finger that leaves before the recorder runs discards, and the next one records anew', async () => {
  const { log, steps, result } = await press(1000);
  await steps.up();
  await steps.started(false);
  expect(log).toEqual(['start', 'discard']);
  await steps.down();
  await steps.started(true);
  expect(result.current.recordingState).toBe('started');
});

// Permission takes 60 ms but the finger leaves after 30, longer than the 10 of longPressTimer. So
// the second press discards without ever having started.
test('who has spoken before a busy phone comes to record hears that it did not', async () => {
  const { log, steps, result } = await press(1000);
  await steps.started(true);
  await steps.up();
  await steps.stopped();
  const sleep = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));
  Object.assign(devicePermissions, { statusOf: () => sleep(60).then(() => 'granted') });
  await act(async () => {
    const isAnswered = result.current.touchDown();
    await sleep(30);
    await Promise.all([result.current.touchUp(), isAnswered]);
  });
  expect(log).toEqual(['start', 'send', 'discard']);
});

// The refusal resets pressState, so the effect does not start again under the same finger. Lifting
// it adds no 'discard', whose message would cover the error.
test('a microphone that somebody else has is asked for once, and nothing hides the reason', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const { log, steps } = await press(1000);
  await steps.refused();
  await settle();
  await steps.up();
  expect(log).toEqual(['start']);
});

// During 'stopping' touchUp returns early, and lifting clears the hold timer, so neither 'discard'
// nor a second 'start' is logged.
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
