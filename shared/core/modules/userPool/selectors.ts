/*
 * Reads the settings by pool id. A pool without an entry, or an entry without a filter, counts as
 * 'all'.
 */
import { weakMapMemoize } from '@reduxjs/toolkit';
import type { NotificationFilter } from '../../domain/room';
import type { UserPoolSlice } from './types';

export const selectUserPoolState = ({ userPool }: UserPoolSlice) => userPool;

export const selectUserPoolNotificationFilter = weakMapMemoize(
  (poolId: string) =>
    (state: UserPoolSlice): NotificationFilter =>
      selectUserPoolState(state)[poolId]?.notificationFilter ?? 'all',
);
