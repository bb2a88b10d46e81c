/*
 * Checks how `onSnapshotQuery` copes with failures, on a fake database that keeps the latest
 * listener and counts how often it is asked. The tests call that listener themselves, so each has
 * to subscribe first.
 */
import type { QuerySnapshot, SnapshotListener } from 'platform/documents';
import { getFirestoreCollection } from './database';
import { onSnapshotQuery } from './onSnapshot';

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with `mock`.
 */
let mockListener: SnapshotListener<QuerySnapshot>;
let mockTimesAsked = 0;
jest.mock('platform/documents', () => ({
  documentDatabase: {
    watchQuery(_query: unknown, listener: typeof mockListener) {
      mockListener = listener;
      mockTimesAsked += 1;
      return () => {};
    },
  },
}));

afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

const snapshotOf = (size: number): QuerySnapshot => ({ docs: [], size, metadata: { fromCache: false } });

test('a snapshot that its reader fails on is lost alone', () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  const sizes: number[] = [];
  onSnapshotQuery('dummies', getFirestoreCollection('dummy'), ({ size }) => {
    if (size === 0) throw new Error('Nothing here');
    sizes.push(size);
  });
  for (const size of [1, 0, 2]) mockListener.next(snapshotOf(size));
  expect(sizes).toEqual([1, 2]);
  expect(log).toHaveBeenCalledWith('snapshot dropped for dummies', new Error('Nothing here'));
});

test('what cannot be read is logged under its label, handed on and asked for again until nobody wants it', () => {
  jest.useFakeTimers();
  const log = jest.spyOn(console, 'warn').mockImplementation();
  const onError = jest.fn();
  const stop = onSnapshotQuery('dummies', getFirestoreCollection('dummy'), () => {}, onError);
  const error = new Error('Refused');
  // The first subscription has already counted as one, so from here on only repeated requests
  // count.
  mockTimesAsked = 0;
  mockListener.error?.(error);
  expect(onError).toHaveBeenCalledWith(error);
  expect(log).toHaveBeenCalledWith('snapshot error for dummies', error);

  jest.advanceTimersByTime(1000);
  expect(mockTimesAsked).toBe(1);
  mockListener.error?.(error);
  stop();
  // The second failure planned another try after 2000 ms, double the first pause. `stop` clears
  // that timer, so the count stays at 1.
  jest.advanceTimersByTime(60_000);
  expect(mockTimesAsked).toBe(1);
});
