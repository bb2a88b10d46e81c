export type DevicePhoneNumber = {
  /** Such as "mobile", in the words of the address book. */
  readonly label?: string;
  /** As it was typed. */
  readonly number: string;
};

export type DeviceContact = {
  readonly recordId: string;
  readonly givenName: string;
  readonly familyName: string;
  readonly thumbnailPath?: string;
  readonly phoneNumbers: readonly DevicePhoneNumber[];
};

export interface AddressBook {
  /** Whether people must first give the permission "read_contacts". */
  readonly needsPermission: boolean;
  readAll(): Promise<readonly DeviceContact[]>;
}
