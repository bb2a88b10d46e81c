/*
 * Pins down the edge cases of the small helpers for names, texts, identifiers, places and times,
 * mostly as tables of input and expected result. They are imported through the folder's index, so
 * its exports are covered too.
 */
import {
  compareStrings,
  decodeFirebaseTimestamps,
  filterAttachments,
  formatAddress,
  generateContextId,
  getBasename,
  getEmptyArray,
  getExtension,
  getFilename,
  getMimeType,
  getModularTranslationKey,
  isEmailValid,
  lodashKeyResolver,
  onlyDigits,
  parseDate,
  replaceExtension,
  replaceUriComponents,
  sanitizeEmail,
  stringContainsCharacters,
  textEllipsis,
} from '.';

/**
 * Has toDate and nothing else, which is all that the decoders look for in a timestamp.
 */
const timestamp = { toDate: () => new Date(1000) };

// A slash inside the query doesn't start a new segment, and only the last dot starts the
// extension. "/folder/" ends in a slash, so no last segment matches and the path comes back whole.
test.each([
  ['/x/y/report.final.pdf?x=1', 'report.final.pdf', 'report.final', 'pdf'],
  ['https://host.example/a/photo.jpg#top', 'photo.jpg', 'photo', 'jpg'],
  ['https://host.example/photo.jpg?from=/b/c.png', 'photo.jpg', 'photo', 'jpg'],
  ['notes', 'notes', 'notes', ''],
  ['/folder/', '/folder/', '/folder/', ''],
])('the parts of the file name in %s', (path, basename, filename, extension) => {
  expect([getBasename(path), getFilename(path), getExtension(path)]).toEqual([basename, filename, extension]);
});

// Only escapes with upper-case digits are replaced, so "%2f" stays. The resolver tells 1 from "1"
// because JSON keeps the quotes. A directory's id leaves out the loader and the source, so camera
// and file picks for one folder share it.
test.each<[string, unknown, unknown]>([
  ['a new extension drops the folder', replaceExtension('/tmp/photo.heic', 'jpg'), 'photo.jpg'],
  ['escapes leave a name', replaceUriComponents('a%20b%2fc'), 'a_b%2fc'],
  ['a PNG is sent as JPEG', getMimeType('a.png'), 'image/jpeg'],
  ['extensions count as written', getMimeType('a.PNG'), 'application/octet-stream'],
  ['a long text', textEllipsis('abcdef', 3), 'abc…'],
  ['a text that just fits', textEllipsis('abc', 3), 'abc'],
  ['no digits', onlyDigits(''), false],
  ['only blanks', stringContainsCharacters('   '), false],
  ['keys tell 1 from "1"', lodashKeyResolver('a', 1) === lodashKeyResolver('a', '1'), false],
  ['sharing between rooms', generateContextId({ type: 'share', previousRoomId: 'A', roomId: 'B' }), 'A-B'],
  [
    'a folder gathers apart from its room',
    generateContextId({ type: 'directory', roomId: 'R', directoryId: 'D', loaderId: 'L', source: 'file' }),
    'R-D',
  ],
  [
    'an attachment column',
    getModularTranslationKey('add', { type: 'attachment', mode: 'list' }),
    'modular_attachment_list.add',
  ],
  ['any other column', getModularTranslationKey('add', { type: 'number' }), 'modular_default.add'],
  ['no attachments', filterAttachments(undefined, ['image']), []],
])('%s', (_, actual, expected) => {
  expect(actual).toEqual(expected);
});

// The language itself puts undefined last, without asking the comparison; the place of the empty
// text does depend on it. "A" also stands before "a" in the input, so a stable sort keeps that
// order if the two tie.
test('texts sort without regard to case, empty ones last', () => {
  expect(['b', '', 'A', undefined, 'a'].sort(compareStrings)).toEqual(['A', 'a', 'b', '', undefined]);
  expect(compareStrings('A', 'a', true)).toBe(-1);
});

// Blanks are only accepted between quotes, and a domain needs a dot or a bracketed IP address. The
// final case holds because "$" without the m flag matches at the very end only, not before a line
// break.
test.each([
  ['jean.dupont+site@mail.zelfor.example', true],
  ['"jean dupont"@zelfor.example', true],
  ['jean@[10.0.0.1]', true],
  ['jean..dupont@zelfor.example', false],
  ['.jean@zelfor.example', false],
  ['jean@zelfor', false],
  ['jean dupont@zelfor.example', false],
  ['jean@zelfor.example\n', false],
])('%j as an e-mail address: %s', (text, expected) => {
  expect(isEmailValid(text)).toBe(expected);
});

// The curly apostrophe is dropped like the brackets, the semicolon and the no-break space; a
// straight one would stay.
test('an address that was pasted with its surroundings is cleaned', () => {
  expect(sanitizeEmail(' <Jean.O’Neil_1@Zelfor.example>;\u00a0')).toBe('jean.oneil_1@zelfor.example');
});

// An empty description counts as none. Zero coordinates are still shown, since the check is for
// the coords object and not for its numbers. Passing false gives an empty text instead of the
// translated one.
test.each([
  [{ coords: { latitude: 48.5, longitude: 2 }, address: { description: 'Paris' } }, 'Paris'],
  [{ coords: { latitude: 48.5, longitude: 2 }, address: { description: '' } }, '48.5, 2'],
  [{ coords: { latitude: 0, longitude: 0 } }, '0, 0'],
  [undefined, ''],
])('the place %j is shown as "%s"', (geolocation, expected) => {
  expect(formatAddress(geolocation, false)).toBe(expected);
});

// Seconds and nanoseconds must both be integers: 1 and 500,000,000 give 1000 + 500 = 1500 ms,
// while 1.5 seconds falls back to the epoch. A bare number isn't taken for milliseconds either.
test.each<[string, unknown, number]>([
  ['a date', new Date(5), 5],
  ['an ISO text', '1970-01-01T00:00:01.500Z', 1500],
  ['a timestamp', timestamp, 1000],
  ['a timestamp that travelled', { _seconds: 1, _nanoseconds: 500_000_000 }, 1500],
  ['broken seconds', { _seconds: 1.5, _nanoseconds: 0 }, 0],
  ['a number', 1500, 0],
  ['no date', 'soon', 0],
  ['nothing', undefined, 0],
])('%s as a stored time', (_, value, expected) => {
  expect(parseDate(value).getTime()).toBe(expected);
});

// Null has to pass through unchanged, although typeof calls it an object.
test('timestamps are decoded wherever they lie in a document', () => {
  expect(decodeFirebaseTimestamps({ at: timestamp, list: [{ at: timestamp }, null, 'x'] })).toEqual({
    at: new Date(1000),
    list: [{ at: new Date(1000) }, null, 'x'],
  });
});

// Every caller gets the same array, so an item added by one would show up for all the others.
test('nobody can add to the shared empty list', () => {
  expect(Object.isFrozen(getEmptyArray())).toBe(true);
});
