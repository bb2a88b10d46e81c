/*
 * Chooses what stands in the contact list's place: the contacts if they may be read, a request for
 * permission if not, and nothing while the status is unknown. Once reading is allowed, useContacts
 * loads the address book, and its contacts flow into the searchable list.
 */
import { addressBook } from 'platform/contacts';
import { type ReactNode, useEffect, useState } from 'react';
import { usePermissionStatusOf } from 'shared/components/permissionRequester';
import { Permissions } from 'shared/core/runtime/permissions';
import { ContactsPermissionRequester } from './ContactsPermissionRequester';
import { type Contact, rawContactToContact } from './contacts';
import { type ContactActions, SearchableContactList } from './SearchableContactList';
import type { InvitationTarget } from './target';
import type { InviteContact } from './useInviteContact';

/**
 * Empty until the address book has answered, and still empty if reading fails, which is only
 * logged. It is read on mounting or when mayRead turns true; later changes in the address book are
 * not followed.
 */
function useContacts(mayRead: boolean): readonly Contact[] {
  const [contacts, setContacts] = useState<readonly Contact[]>([]);
  useEffect(() => {
    if (!mayRead) return;
    // The reading can't be called off, so its answer is ignored once the component has gone or
    // mayRead has changed.
    let isWanted = true;
    addressBook
      .readAll()
      .then((deviceContacts) => isWanted && setContacts(rawContactToContact(deviceContacts)))
      .catch((error) => console.error('Cannot read the contacts', error));
    return () => {
      isWanted = false;
    };
  }, [mayRead]);
  return contacts;
}

type ContactListOptions = {
  actions?: ContactActions;
  onInviteContact: InviteContact;
  /**
   * Used for the permission request alone; onInviteContact already has its own target.
   */
  invitationTargetParams: InvitationTarget;
};

/** Gives the phone's contacts to invite, or what stands in their place while the app may not read them. */
export function useContactList({ actions, onInviteContact, invitationTargetParams }: ContactListOptions): {
  contactList: ReactNode;
  hasContactsPermission: boolean;
} {
  const status = usePermissionStatusOf('read_contacts');
  // Where the platform needs no permission, the status plays no part.
  const hasContactsPermission = !addressBook.needsPermission || Permissions.convertStatusToBoolean(status);
  const contacts = useContacts(hasContactsPermission);
  if (hasContactsPermission) {
    return {
      contactList: <SearchableContactList contacts={contacts} actions={actions} onInviteContact={onInviteContact} />,
      hasContactsPermission,
    };
  }
  // The phone answers within a moment: until then neither of the two would be right.
  return {
    contactList: status && (
      <ContactsPermissionRequester invitationTargetParams={invitationTargetParams} contactPermissionStatus={status} />
    ),
    hasContactsPermission,
  };
}
