import { createAction } from '@reduxjs/toolkit';
import type { Timespan } from './types';

export const ResourceActions = {
  subscribe: createAction<{ poolId: string }>('planning/resources/SUBSCRIBE_TO_RESOURCES'),
  unsubscribe: createAction<{ poolId: string }>('planning/resources/UNSUBSCRIBE_FROM_RESOURCES'),
};

export const AssignationDetailsActions = {
  subscribe: createAction<{ poolId: string; timespan: Timespan }>(
    'planning/assignationDetails/SUBSCRIBE_TO_ASSIGNATION_DETAILS',
  ),
  unsubscribe: createAction<{ poolId: string; timespan: Timespan }>(
    'planning/assignationDetails/UNSUBSCRIBE_FROM_ASSIGNATION_DETAILS',
  ),
  /** The assignations of one person from that day on. */
  subscribeToUser: createAction<{ poolId: string; userId: string; start: Date }>(
    'planning/assignationDetails/SUBSCRIBE_TO_USER',
  ),
  unsubscribeFromUser: createAction<{ poolId: string; userId: string }>(
    'planning/assignationDetails/UNSUBSCRIBE_FROM_USER',
  ),
};

export const AssignationDetailsStateActions = {
  /** What is held is of another pool, and of this one nothing is known. */
  forget: createAction('planning/assignationDetails/state/FORGET'),
};
