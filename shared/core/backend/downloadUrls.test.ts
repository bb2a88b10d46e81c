import { prepareDownloadUrl } from './downloadUrls';

test.each([
  ['http://127.0.0.1/files/a.jpg', 'http://localhost/files/a.jpg'],
  ['https://files.example/a.jpg', 'https://files.example/a.jpg'],
  [undefined, undefined],
])('the file at %s is fetched from %s', (url, expected) => {
  expect(prepareDownloadUrl(url)).toBe(expected);
});
