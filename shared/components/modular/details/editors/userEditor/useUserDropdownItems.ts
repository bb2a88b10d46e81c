import { weakMapMemoize } from '@reduxjs/toolkit';
import type { TFunction } from 'i18next';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { compareStrings } from 'shared/core/runtime/helpers';
import type { UsersById } from '../../context';
import { getFriendlyUserLabel } from './getFriendlyUserLabel';

type Candidate = { value: string; label: string };

type UserDropdown = {
  selectedUserIds: readonly string[];
  /** The known ones. */
  selectedUsers: UsersById;
  /** Of somebody chosen who isn't among these users. */
  isUserComing?: (userId: string) => boolean;
  poolUsers: UsersById;
  currentUserId: string;
  poolId: string;
};

const byLabel = (one: Candidate, other: Candidate) => compareStrings(one.label, other.label);

/** A form asks for the same thousands of people in each of its columns. */
const listPoolUsers = weakMapMemoize(
  (users: UsersById, currentUserId: string, poolId: string, t: TFunction): readonly Candidate[] =>
    Object.keys(users)
      .map((userId) => ({ value: userId, label: getFriendlyUserLabel({ userId, currentUserId, poolId, users, t }) }))
      .sort(byLabel),
);

/** Whom one can choose: the members of the pool, and those chosen already, whatever has become of them. */
export function useUserDropdownItems({
  selectedUserIds,
  selectedUsers,
  isUserComing,
  poolUsers,
  currentUserId,
  poolId,
}: UserDropdown): readonly Candidate[] {
  const { t } = useTranslation();
  return useMemo(() => {
    const members = listPoolUsers(poolUsers, currentUserId, poolId, t);
    const others = [...new Set(selectedUserIds)].filter((userId) => !Object.hasOwn(poolUsers, userId));
    if (others.length === 0) return members;
    const label = (userId: string) =>
      getFriendlyUserLabel({ userId, currentUserId, poolId, users: selectedUsers, isUserComing, t });
    return [...members, ...others.map((userId) => ({ value: userId, label: label(userId) }))].sort(byLabel);
  }, [selectedUserIds, selectedUsers, isUserComing, poolUsers, currentUserId, poolId, t]);
}
