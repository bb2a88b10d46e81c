/*
 * Turns the two offline features into the actions, selectors and state actions that the rest of
 * the planning uses. Each bundle is told where in the store its raw rows lie.
 */
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { AssignationDetailsOfflineFeature, ResourceOfflineFeature } from './offlineFeatures';
import type { PlanningAssignationDetailsSlice, PlanningResourcesSlice } from './types';

export const {
  Actions: OfflineResourceActions,
  Selectors: OfflineResourceSelectors,
  StateActions: OfflineResourceStateActions,
} = offlineReduxBundle.create(ResourceOfflineFeature, {
  selectRawAggregate: ({ planningResources }: PlanningResourcesSlice) => planningResources.resources,
});

export const {
  Actions: OfflineAssignationDetailsActions,
  Selectors: OfflineAssignationDetailsSelectors,
  StateActions: OfflineAssignationDetailsStateActions,
} = offlineReduxBundle.create(
  AssignationDetailsOfflineFeature,
  {
    selectRawAggregate: ({ planningAssignationDetails }: PlanningAssignationDetailsSlice) =>
      planningAssignationDetails.assignationDetails,
  },
  (getState, _select, selectAll) => ({
    // Takes the first assignation found for the room. Without one, or without a colour on it, the
    // answer is undefined and createFromRoomId falls back to its default.
    selectActivityColorFromRoomId: (roomId: string) =>
      Object.values(selectAll(getState())).find((assignation) => assignation.roomId === roomId)?.color,
  }),
);
