import { useMemo } from 'react';
import { normalizeTextForSearch } from 'shared/core/domain/condition';
import { getUserPoolRole, UserPoolRole } from 'shared/core/domain/roles';
import type { User } from 'shared/core/domain/user';

/** A member of the pool who can be chosen for a room. */
export type SelectableUser = User & { id: string; isExternalInCurrentPool: boolean };

type Options = {
  /** Who is chosen to begin with. */
  selectedUserIds: readonly string[];
  /** Those whom the user may see. */
  availableUsers: Readonly<Record<string, User>>;
  /** Whether to list everybody, or only who is chosen. */
  canViewAllUsers: boolean;
  currentUserId?: string;
  poolId: string;
};

const compare = (one: string, other: string): number => (one < other ? -1 : Number(one > other));

/** The user first, then by name: "Élodie" stands among those with an E. */
export const userSortByCurrentAndAlphabetical =
  (currentUserId?: string) =>
  (one: SelectableUser, other: SelectableUser): number =>
    Number(other.id === currentUserId) - Number(one.id === currentUserId) ||
    compare(normalizeTextForSearch(one.username), normalizeTextForSearch(other.username));

/** Sorts the members of a pool into those to choose from, those who are chosen, and those who can't be seen. */
export function useSelectableUsers({
  selectedUserIds,
  availableUsers,
  canViewAllUsers,
  currentUserId,
  poolId,
}: Options) {
  return useMemo(() => {
    const selectable = new Map<string, SelectableUser>();
    for (const [id, user] of Object.entries(availableUsers)) {
      const isExternalInCurrentPool = getUserPoolRole(user, poolId) === UserPoolRole.EXTERNAL;
      selectable.set(id, { id, isExternalInCurrentPool, ...user });
    }
    const preselectedUsers = selectedUserIds.flatMap((id) => selectable.get(id) ?? []);
    const listed = canViewAllUsers ? [...selectable.values()] : [...preselectedUsers];
    return {
      preselectedUsers,
      users: listed.sort(userSortByCurrentAndAlphabetical(currentUserId)),
      /** They are chosen too: whoever writes the members back must keep them. */
      hiddenUserIds: selectedUserIds.filter((id) => !selectable.has(id)),
    };
  }, [selectedUserIds, availableUsers, canViewAllUsers, currentUserId, poolId]);
}
