/*
 * Turns address book entries into contacts, one for each phone number, and drops those that repeat
 * a number under the same name. rawContactToContact flattens the entries and passes them through
 * filterDuplicatedContacts, which compares cleaned numbers but leaves the stored ones as they
 * were.
 */
import type { DeviceContact, DevicePhoneNumber } from 'platform/contacts/contract';

/** One number of somebody in the phone's address book. */
export type Contact = {
  /**
   * The record and the position of the number in it: 1-0 and 1-1 are two numbers of one person.
   */
  readonly identifier: string;
  readonly displayName: string;
  readonly firstName: string;
  readonly lastName: string;
  readonly phoneNumber: DevicePhoneNumber;
  readonly thumbnailUri?: string;
  readonly initials: string;
};

/**
 * Only zeros at the start count: 0033 6 12 becomes +33 6 12, while 06 00 12 stays.
 */
export const getInternationalPhoneNumber = (phoneNumber: string): string => phoneNumber.replace(/^00/, '+');

/**
 * Spaces go first, so that an underscore next to an outer space is at the edge when the second
 * step runs.
 */
export const sanitizePhoneNumber = (phoneNumber: string): string =>
  phoneNumber.replace(/\s/g, '').replace(/^_+|_+$/g, '');

/** A letter from outside the basic plane counts as one too. */
const firstLetter = (name = '') => Array.from(name)[0] ?? '';

export const getContactInitialsFromName = (firstName?: string, lastName?: string): string =>
  firstLetter(firstName) + firstLetter(lastName);

/** Address books that were merged hold many people twice. */
export function filterDuplicatedContacts(contacts: readonly Contact[]): readonly Contact[] {
  // A Map gives its values in the order they were added, so the address book's order is kept and
  // the first of two equals stays.
  const first = new Map<string, Contact>();
  for (const contact of contacts) {
    const key = `${sanitizePhoneNumber(contact.phoneNumber.number)}-${contact.displayName}`;
    if (!first.has(key)) first.set(key, contact);
  }
  return [...first.values()];
}

export const rawContactToContact = (deviceContacts: readonly DeviceContact[]): readonly Contact[] =>
  filterDuplicatedContacts(
    deviceContacts.flatMap(({ recordId, givenName, familyName, thumbnailPath, phoneNumbers }) =>
      phoneNumbers.map((phoneNumber, index) => ({
        identifier: `${recordId}-${index}`,
        displayName: familyName ? `${givenName} ${familyName}` : givenName,
        firstName: givenName,
        lastName: familyName,
        phoneNumber,
        thumbnailUri: thumbnailPath,
        initials: getContactInitialsFromName(givenName, familyName),
      })),
    ),
  );
