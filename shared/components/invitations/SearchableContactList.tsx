/*
 * Narrows the contacts down to those whose displayed name contains the typed text, and shows them
 * below a search field and optional actions. The text is state of this component; the shown list
 * is derived from it and from the contacts, then goes to ContactList with the callback that
 * invites.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition';
import { ActionGroup, type ButtonProps, HideWhenKeyboard, ListSearchBar, NoResultFooter, Spacing } from 'shared/uiKit';
import { ContactList } from './ContactList';
import type { Contact } from './contacts';
import type { InviteContact } from './useInviteContact';

export type ContactActions = readonly (ButtonProps & { text: string })[];

type SearchableContactListProps = {
  contacts: readonly Contact[];
  /** What else there is to do. It stands above the contacts. */
  actions?: ContactActions;
  onInviteContact: InviteContact;
};

export function SearchableContactList({ contacts, actions = [], onInviteContact }: SearchableContactListProps) {
  const [search, setSearch] = useState('');
  // An empty result gives the footer only if something was typed. With no contacts and no search,
  // ContactList gets the empty list instead.
  const found = useMemo(() => {
    // Both sides are normalised before they are compared, so "elo" finds Élodie. Phone numbers are
    // not searched.
    const wanted = normalizeSoughtText(search);
    return contacts.filter(({ displayName }) => normalizeTextForSearch(displayName).includes(wanted));
  }, [contacts, search]);
  return (
    <View style={styles.column}>
      <View style={styles.side}>
        <ListSearchBar value={search} onChange={setSearch} />
      </View>
      {actions.length > 0 && (
        <HideWhenKeyboard>
          <View style={styles.side}>
            <ActionGroup actions={actions} direction="vertical" />
          </View>
        </HideWhenKeyboard>
      )}
      {found.length === 0 && search !== '' ? (
        <NoResultFooter />
      ) : (
        <ContactList contacts={found} onInviteContact={onInviteContact} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { flex: 1, gap: Spacing.S8 },
  side: { paddingHorizontal: Spacing.S16 },
});
