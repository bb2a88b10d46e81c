/*
 * Checks how address book entries become contacts, and how their numbers and initials are written.
 * makeContact builds entries in the platform's shape from a name and some numbers.
 */
import type { DeviceContact } from 'platform/contacts/contract';
import { getContactInitialsFromName, getInternationalPhoneNumber, rawContactToContact } from './contacts';

const makeContact = (recordId: string, name: string, ...numbers: string[]): DeviceContact => {
  // "Ben" has no second part, so the family name becomes an empty string.
  const [givenName = '', familyName = ''] = name.split(' ');
  return { recordId, givenName, familyName, phoneNumbers: numbers.map((number) => ({ number })) };
};

test('every number is a contact of its own, unless the same person has it twice', () => {
  // Without spaces and outer underscores, entry 2 repeats both numbers of entry 1 and vanishes.
  // Ben keeps 06 12 because the name counts too, and Nobody has no number to make a contact of.
  const contacts = rawContactToContact([
    makeContact('1', 'Ann Berg', '+49 151', '06 12'),
    makeContact('2', 'Ann Berg', '+49151', '__06 12_'),
    makeContact('3', 'Ben', '06 12'),
    makeContact('4', 'Nobody'),
  ]);
  expect(contacts.map(({ identifier, displayName, initials }) => [identifier, displayName, initials])).toEqual([
    ['1-0', 'Ann Berg', 'AB'],
    ['1-1', 'Ann Berg', 'AB'],
    ['3-0', 'Ben', 'B'],
  ]);
});

test.each([
  ['0033 6 12', '+33 6 12'],
  ['06 00 12', '06 00 12'],
  ['+44 00', '+44 00'],
])('%s is dialled as %s', (number, expected) => expect(getInternationalPhoneNumber(number)).toBe(expected));

test('initials do without a name that is missing, and take no half letter', () => {
  expect(getContactInitialsFromName(undefined, 'berg')).toBe('b');
  expect(getContactInitialsFromName('🏗️ Site', '')).toBe('🏗');
});
