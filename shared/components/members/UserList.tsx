/*
 * Lays out a search field, the chosen people, actions and a given list from top to bottom. It
 * keeps no state: search text and selection come in as props, and changes go out through setFilter
 * and deselectUser. The parts above the list are optional and off by default.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActionGroup, type ButtonProps, HideWhenKeyboard, ListSearchBar, Spacing, styleObject } from 'shared/uiKit';
import { type AvatarEntry, AvatarList } from './AvatarList';

type UserListProps = {
  selectedAvatars: readonly AvatarEntry[];
  /** The people to choose from. */
  list: ReactNode;
  /**
   * Called for a pressed avatar, but only with allowEdition; otherwise the avatars get no handler
   * and can't be removed.
   */
  deselectUser: (user: AvatarEntry) => void;
  allowSearch?: boolean;
  allowEdition?: boolean;
  showAvatarList?: boolean;
  frozenUserIds?: ReadonlySet<string>;
  currentUserId?: string;
  filter?: string;
  setFilter?: (filter: string) => void;
  actions?: readonly (ButtonProps & { text: string })[];
};

/**
 * Lets the search bar call setFilter even where none is given.
 */
const ignore = () => {};

/** What stands above a list of people: the search, and who is chosen. */
export function UserList({
  selectedAvatars,
  list,
  deselectUser,
  allowSearch = false,
  allowEdition = false,
  showAvatarList = false,
  frozenUserIds,
  currentUserId,
  filter = '',
  setFilter = ignore,
  actions = [],
}: UserListProps) {
  // The search bar stays outside HideWhenKeyboard, since it is needed while typing. The border is
  // drawn once at least one of the three parts above it is asked for.
  return (
    <View style={styles.fill}>
      {allowSearch && (
        <View style={styles.padded}>
          <ListSearchBar value={filter} onChange={setFilter} />
        </View>
      )}
      <HideWhenKeyboard>
        {showAvatarList && (
          <AvatarList
            items={selectedAvatars}
            displayUserThumbnailOrInitials
            frozenUserIds={frozenUserIds}
            currentUserId={currentUserId}
            onPress={allowEdition ? deselectUser : undefined}
          />
        )}
        {actions.length > 0 && (
          <View style={styles.padded}>
            <ActionGroup actions={actions} />
          </View>
        )}
      </HideWhenKeyboard>
      {(allowSearch || showAvatarList || actions.length > 0) && <View style={styleObject.borderBottom} />}
      <View style={styles.fill}>{list}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  padded: { paddingHorizontal: Spacing.S16, paddingVertical: Spacing.S8 },
});
