import { useCallback, useMemo } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { Spacing } from 'shared/uiKit';
import { CONTACT_ROW_HEIGHT, ContactRow } from './ContactRow';
import type { Contact } from './contacts';
import type { InviteContact } from './useInviteContact';

const ROW_DISTANCE = CONTACT_ROW_HEIGHT + Spacing.S8;

const Gap = () => <View style={styles.gap} />;
const getIdentifier = ({ identifier }: Contact) => identifier;
/** Without it the list would draw thousands of rows to learn how high they are. */
const getItemLayout = (_: unknown, index: number) => ({
  index,
  length: CONTACT_ROW_HEIGHT,
  offset: index * ROW_DISTANCE,
});

function compareNames({ displayName: a }: Contact, { displayName: b }: Contact): number {
  if (a === b) return 0;
  return a < b ? -1 : 1;
}

type ContactListProps = { contacts: readonly Contact[]; onInviteContact: InviteContact };

/** Each row keeps what became of its invitation: a list that gives its rows to other contacts would mix them up. */
export function ContactList({ contacts, onInviteContact }: ContactListProps) {
  const sorted = useMemo(() => [...contacts].sort(compareNames), [contacts]);
  const renderItem = useCallback(
    ({ item }: { item: Contact }) => <ContactRow contact={item} onInvite={onInviteContact} />,
    [onInviteContact],
  );
  return (
    <FlatList
      data={sorted}
      renderItem={renderItem}
      keyExtractor={getIdentifier}
      getItemLayout={getItemLayout}
      ItemSeparatorComponent={Gap}
      keyboardShouldPersistTaps="always"
      style={styles.list}
    />
  );
}

const styles = StyleSheet.create({ list: { flex: 1 }, gap: { height: Spacing.S8 } });
