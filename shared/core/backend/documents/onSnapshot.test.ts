import type { QuerySnapshot, SnapshotListener } from 'platform/documents';
import { getFirestoreCollection } from './database';
import { onSnapshotQuery } from './onSnapshot';

let mockListener: SnapshotListener<QuerySnapshot>;
jest.mock('platform/documents', () => ({
  documentDatabase: {
    watchQuery(_query: unknown, listener: typeof mockListener) {
      mockListener = listener;
    },
  },
}));

afterEach(() => jest.restoreAllMocks());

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

test('the end of a subscription is logged under its label and handed on', () => {
  const log = jest.spyOn(console, 'warn').mockImplementation();
  const onError = jest.fn();
  onSnapshotQuery('dummies', getFirestoreCollection('dummy'), () => {}, onError);
  const error = new Error('Refused');
  mockListener.error?.(error);
  expect(onError).toHaveBeenCalledWith(error);
  expect(log).toHaveBeenCalledWith('snapshot error for dummies', error);
});
