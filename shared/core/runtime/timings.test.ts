/*
 * Checks with a fake clock and a mocked `trackEvent` which duration and context a span reports.
 */
import { trackEvent } from './analytics';
import { Timings } from './timings';

jest.mock('./analytics', () => ({ trackEvent: jest.fn() }));
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a span runs from its last start and ends once', () => {
  const label = ['send_message', 'o1'] as const;
  Timings.startSpan(label, { from: 'first' });
  jest.advanceTimersByTime(500);
  // Replaces the open entry of the same key, time and context alike: the span lasts 200 ms, not
  // 700.
  Timings.startSpan(label, { from: 'second' });
  jest.advanceTimersByTime(200);
  Timings.stopSpan(['send_message', 'o2']);
  Timings.stopSpan(label, { size: 3 });
  // The first stop has removed the entry, so this one reports nothing.
  Timings.stopSpan(label);
  expect(jest.mocked(trackEvent).mock.calls).toEqual([
    [{ eventName: 'Performance span', span_type: 'send_message', duration_ms: 200, from: 'second', size: 3 }],
  ]);
});
