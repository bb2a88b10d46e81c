/*
 * Checks against the browser's local storage which copies give way when space is short, and that a
 * copy serves only the owner who claimed it.
 */
import { copies } from './copies';

const listKept = () => Object.keys(localStorage).filter((key) => key.startsWith('zelfor-copy:'));
const text = 'x'.repeat(600_000);

afterEach(() => localStorage.clear());

test('copies leave room for the sign-in, which lies beside them, and long ones for the short', () => {
  copies.claim('ann');
  copies.keep('pools/site', {});
  copies.keep('rooms left', { text });
  copies.keep('rooms shown', { text });
  // The two long copies have over 1,200,000 letters together, above the limit of 1,000,000. Sizes
  // are added up from the shortest, so the older long one goes.
  expect(listKept().sort()).toEqual(['zelfor-copy:pools/site', 'zelfor-copy:rooms shown']);
  copies.keep('rooms without end', { text: text + text });
  expect(copies.read('rooms without end')).toBeUndefined();
});

test('a copy is for the person and the form that it was made for', () => {
  copies.claim('ann');
  copies.keep('pools/site', { text });
  expect(copies.read('pools/site')).toEqual({ text });
  // As an earlier version of the app has left it, or another tab where Ben has signed in.
  localStorage.setItem('zelfor-copies-owner', 'ben');
  expect(copies.read('pools/site')).toBeUndefined();
  copies.keep('pools/yard', { text });
  // With another owner in the storage, `keep` returns before it changes anything.
  expect(listKept()).toEqual(['zelfor-copy:pools/site']);
  copies.claim('ben');
  expect(listKept()).toEqual([]);
});
