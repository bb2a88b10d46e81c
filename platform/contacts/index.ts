import { Contact, ContactField } from 'expo-contacts';
import type { AddressBook } from './contract';

export type * from './contract';

const fields = [
  ContactField.GIVEN_NAME,
  ContactField.FAMILY_NAME,
  ContactField.PHONES,
  ContactField.THUMBNAIL,
] as const;

export const addressBook: AddressBook = {
  needsPermission: true,
  async readAll() {
    const contacts = await Contact.getAllDetails(fields);
    return contacts.map(({ id, givenName, familyName, phones = [], thumbnail }) => ({
      recordId: id,
      givenName: givenName ?? '',
      familyName: familyName ?? '',
      thumbnailPath: thumbnail ?? undefined,
      phoneNumbers: phones.flatMap(({ label, number }) => (number ? [{ label, number }] : [])),
    }));
  },
};
