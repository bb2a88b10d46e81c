import { copies } from './copies';

const listKept = () => Object.keys(localStorage).filter((key) => key.startsWith('zelfor-copy:'));
const text = 'x'.repeat(600_000);

afterEach(() => localStorage.clear());

test('copies leave room for the sign-in, which lies beside them', () => {
  copies.claim('ann');
  copies.keep('pools/left', { text });
  copies.keep('pools/new', { text });
  expect(listKept()).toEqual(['zelfor-copy:pools/new']);
  copies.keep('pools/huge', { text: text + text });
  expect(copies.read('pools/huge')).toBeUndefined();
});

test('a copy is for the person and the form that it was made for', () => {
  copies.claim('ann');
  copies.keep('pools/site', { text });
  expect(copies.read('pools/site')).toEqual({ text });
  // As an earlier version of the app has left it, or another tab where Ben has signed in.
  localStorage.setItem('zelfor-copies-owner', 'ben');
  expect(copies.read('pools/site')).toBeUndefined();
  copies.keep('pools/yard', { text });
  expect(listKept()).toEqual(['zelfor-copy:pools/site']);
  copies.claim('ben');
  expect(listKept()).toEqual([]);
});
