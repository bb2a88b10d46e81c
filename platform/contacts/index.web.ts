import type { AddressBook, DeviceContact } from './contract';

export type * from './contract';

/**
 * A browser has no address book. The setting EXPO_PUBLIC_CONTACTS puts one in its place, to try the screens that show
 * contacts: {"Ann Smith": "+44 7700 900001", …}. It is built in: the bundler notices a change only with a cleared cache.
 */
function readSetting(setting = process.env.EXPO_PUBLIC_CONTACTS): readonly DeviceContact[] | undefined {
  if (!setting) return undefined;
  const numbers: Record<string, string> = JSON.parse(setting);
  return Object.entries(numbers).map(([name, number], index) => {
    const [givenName = '', ...familyNames] = name.split(' ');
    return {
      recordId: String(index),
      givenName,
      familyName: familyNames.join(' '),
      phoneNumbers: [{ label: 'mobile', number }],
    };
  });
}

const contacts = readSetting();

export const addressBook: AddressBook = {
  needsPermission: !contacts,
  readAll: async () => contacts ?? [],
};
