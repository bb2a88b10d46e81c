/*
 * Defines two groups of actions: those that ask the workflows for something, and those that the
 * reducer writes to the store. A filter change has the same payload in both, since the choice is
 * shown before the back end confirms it.
 */
import { createAction } from '@reduxjs/toolkit';
import type { NotificationFilter } from '../../domain/room';
import type { UserPool } from '../../domain/user';

type Subscription = { poolId: string; userId: string };
type NotificationChange = { poolId: string; notificationFilter: NotificationFilter };

export const UserPoolActions = {
  subscribeToUserPool: createAction<Subscription>('@userPool/SUBSCRIBE'),
  unsubscribeFromUserPool: createAction<Subscription>('@userPool/UNSUBSCRIBE'),
  changeNotificationFilter: createAction<NotificationChange>('@userPool/CHANGE_NOTIFICATION_FILTER'),
};

export const UserPoolStateActions = {
  setUserPool: createAction<{ poolId: string; userPool: UserPool }>('@userPool/SET'),
  setNotificationFilter: createAction<NotificationChange>('@userPool/SET_NOTIFICATION_FILTER'),
};
