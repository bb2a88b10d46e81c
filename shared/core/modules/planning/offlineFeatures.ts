/*
 * Joins each set of planning operations with a task manager of its own; the feature and its task
 * manager are given the same name.
 */
import { DeclareOfflineFeature } from '../../offline/declareOfflineFeature';
import { taskManagerUtils } from '../../offline/taskManagers';
import { assignationDetailsOperations } from './operations/assignationDetails';
import { resourceOperations } from './operations/resource';

export const ResourceOfflineFeature = DeclareOfflineFeature('PlanningResource')(
  resourceOperations,
  taskManagerUtils.create('PlanningResource'),
);

export const AssignationDetailsOfflineFeature = DeclareOfflineFeature('PlanningAssignationDetails')(
  assignationDetailsOperations,
  taskManagerUtils.create('PlanningAssignationDetails'),
);
