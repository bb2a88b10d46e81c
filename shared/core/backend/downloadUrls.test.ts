/*
 * Checks which addresses prepareDownloadUrl moves to this device's host, and that foreign or
 * absent ones stay as they are.
 */
import { prepareDownloadUrl } from './downloadUrls';

test.each([
  ['http://127.0.0.1/files/a.jpg', 'http://localhost/files/a.jpg'],
  ['http://192.168.1.7:4999/storage/a.jpg', 'http://localhost/storage/a.jpg'],
  ['https://files.example/a.jpg', 'https://files.example/a.jpg'],
  [undefined, undefined],
])('the file at %s is fetched from %s', (url, expected) => {
  expect(prepareDownloadUrl(url)).toBe(expected);
});
