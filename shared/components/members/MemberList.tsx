/*
 * Joins a searchable selection list with the strip of chosen people above it. The selection
 * belongs to the caller, while the search text is kept here. Changes in the list and presses on
 * avatars both end in setSelectedUsers, and the new props then update both views. UserList lays
 * out the search field, avatars and actions above the list built here.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { buildUserAcronym } from 'shared/components/acronyms';
import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition';
import { getUsername } from 'shared/core/domain/username';
import {
  type AvatarProps,
  type ButtonProps,
  ScrollView,
  type SelectionListItem,
  Spacing,
  Text,
  ZSelectionList,
  ZSelectionListItemDetailed,
} from 'shared/uiKit';
import { useKeyboardState } from 'shared/uiKit/hooks';
import { UserList } from './UserList';
import type { SelectableUser } from './useSelectableUsers';

export type MemberListProps = {
  currentUserId: string;
  users: readonly SelectableUser[];
  selectedUsers: readonly SelectableUser[];
  /**
   * Gets the whole new selection, not the change.
   */
  setSelectedUsers: (users: readonly SelectableUser[]) => void;
  /**
   * Without it the list is disabled and avatars can't be removed.
   */
  allowEdition?: boolean;
  showAvatarList?: boolean;
  /** Whoever chooses stays chosen. */
  freezeCurrentUser?: boolean;
  allowSearch?: boolean;
  actions?: readonly (ButtonProps & { text: string })[];
  /** After the last person. */
  footer?: ReactNode;
};

const avatarProps: AvatarProps = { type: 'icon', name: 'user-01' };

const toAvatar = (user: SelectableUser) => ({
  id: user.id,
  displayName: getUsername(user),
  initials: buildUserAcronym(user) ?? '',
});

/**
 * Both sides are normalized before they are compared, and the match may lie anywhere in the name.
 * A search that normalizes to nothing keeps everybody.
 */
function findByName(users: readonly SelectableUser[], filter: string): readonly SelectableUser[] {
  const wanted = normalizeSoughtText(filter);
  return wanted === '' ? users : users.filter((user) => normalizeTextForSearch(getUsername(user)).includes(wanted));
}

/** People to choose from. The search decides who shows, not who is chosen. */
export function MemberList({
  currentUserId,
  users,
  selectedUsers,
  setSelectedUsers,
  allowEdition = false,
  showAvatarList,
  freezeCurrentUser = false,
  allowSearch,
  actions,
  footer,
}: MemberListProps) {
  const { t } = useTranslation();
  // Select-all is withheld while the keyboard is up, and altogether without allowEdition.
  const [isKeyboardShown] = useKeyboardState();
  const [filter, setFilter] = useState('');
  // Kept between renders, as a new Set each time would make items be computed anew.
  const frozenUserIds = useMemo(
    () => new Set(freezeCurrentUser ? [currentUserId] : []),
    [freezeCurrentUser, currentUserId],
  );
  const items = useMemo(
    (): SelectionListItem[] =>
      findByName(users, filter).map((user) => ({
        identifier: user.id,
        label: user.id === currentUserId ? `${getUsername(user)} (${t('you')})` : getUsername(user),
        disabled: frozenUserIds.has(user.id),
        value: { avatarProps, details: user.isExternalInCurrentPool ? t('external') : undefined },
      })),
    [users, filter, currentUserId, frozenUserIds, t],
  );

  // The selection list reports ids, which are looked up among all users and not just those the
  // search shows. Ids that users lacks drop out: with users a, b and c, the ids c, x, a give c and
  // a, in that order.
  const select = (userIds: readonly string[]) => {
    const byId = new Map(users.map((user) => [user.id, user]));
    setSelectedUsers(userIds.flatMap((id) => byId.get(id) ?? []));
  };
  // Without a match the footer is still drawn, so what it offers stays within reach.
  const list =
    items.length > 0 ? (
      <ZSelectionList
        id="ide2e-newTicket-roommembers"
        isMultiple
        selectAll={allowEdition && !isKeyboardShown}
        items={items}
        searchText={filter}
        selected={selectedUsers.map(({ id }) => id)}
        setSelected={select}
        disabled={!allowEdition}
        showChecker={allowEdition}
        renderItem={renderPerson}
        footer={footer}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
      />
    ) : (
      <ScrollView keyboardShouldPersistTaps="handled">
        <Text color="FONT_LOW_EMPHASIS" style={styles.notice}>
          {t('noResults')}
        </Text>
        {footer}
      </ScrollView>
    );
  return (
    <View testID="ide2e-select-room-members" style={styles.list}>
      <UserList
        selectedAvatars={selectedUsers.map(toAvatar)}
        list={list}
        deselectUser={({ id }) => setSelectedUsers(selectedUsers.filter((user) => user.id !== id))}
        allowSearch={allowSearch}
        allowEdition={allowEdition}
        showAvatarList={showAvatarList}
        frozenUserIds={frozenUserIds}
        currentUserId={currentUserId}
        filter={filter}
        setFilter={setFilter}
        actions={actions}
      />
    </View>
  );
}

/**
 * Defined outside the component, so that the list gets the same function on every render.
 */
const renderPerson = (item: SelectionListItem) => <ZSelectionListItemDetailed item={item} />;

const styles = StyleSheet.create({
  list: { flex: 1 },
  notice: { padding: Spacing.S16, textAlign: 'center' },
});
