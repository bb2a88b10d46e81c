/*
 * Pins down two small rules: a missing or empty username gives way to a translated fallback, and a
 * job counts only when it is listed or starts as own words do.
 */
import { isValidUserJob } from './user';
import { getUsername } from './username';

jest.mock('../localisation', () => ({ i18n: { t: (key: string) => key } }));

test.each([
  [{ username: 'Anna' }, 'Anna'],
  [{ username: '' }, 'userNonRecognized'],
  [undefined, 'userNonRecognized'],
])('%p is called %s', (user, expected) => {
  expect(getUsername(user)).toBe(expected);
});

test.each([
  ['headOfCompany', true],
  ['other:Crane driver', true],
  ['Crane driver', false],
  ['', false],
])('"%s" is a job: %s', (job, expected) => {
  expect(isValidUserJob(job)).toBe(expected);
});
