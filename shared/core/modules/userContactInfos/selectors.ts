/*
 * Reads one user's contact infos and loading status. The same id gives the same selector, and a
 * user without an entry gives undefined.
 */
import { weakMapMemoize } from '@reduxjs/toolkit';
import type { UserContactInfosState } from './types';

type State = { userContactInfos: UserContactInfosState };

export const selectUserContactInfosById = weakMapMemoize(
  (userId: string) =>
    ({ userContactInfos }: State) =>
      userContactInfos[userId]?.item,
);

export const selectUserContactInfosStatusById = weakMapMemoize(
  (userId: string) =>
    ({ userContactInfos }: State) =>
      userContactInfos[userId]?.status,
);
