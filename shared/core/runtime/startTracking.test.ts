// Checks which milestones reach the mocked log, given the kind of start, earlier reports and an
// invalidated start.
jest.mock('platform/links', () => ({ links: {} }));
// Returns a promise because the tracking code chains `.catch` to the call.
jest.mock('./monitoring', () => ({ DatadogService: { log: jest.fn(async () => {}) } }));

/** Milestones last as long as the process: each test gets its own. */
function startProcess() {
  // Both modules are required after the reset, so that `log` is the very mock that the fresh
  // tracking module calls.
  jest.resetModules();
  const { DatadogService } = require('./monitoring') as typeof import('./monitoring');
  return { ...(require('./startTracking') as typeof import('./startTracking')), log: jest.mocked(DatadogService.log) };
}

test('a milestone of this kind of start is reported once', () => {
  const { trackSinceAppStarted, log } = startProcess();
  // Belongs to starts by a notification, while the context says `default`, so it is dropped.
  trackSinceAppStarted('performances_first_message_fetch');
  trackSinceAppStarted('performances_home');
  trackSinceAppStarted('performances_home');
  expect(log.mock.calls).toEqual([
    [{ type: 'action', actionType: 'custom', message: 'performances_home', context: { time: expect.any(Number) } }],
  ]);
});

test('a start with a detour reports nothing', () => {
  const { trackSinceAppStarted, invalidateStartTimeTracking, log } = startProcess();
  invalidateStartTimeTracking();
  trackSinceAppStarted('performances_home');
  expect(log).not.toHaveBeenCalled();
});
