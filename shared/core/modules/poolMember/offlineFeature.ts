/*
 * Declares the offline feature for pool members: its two role operations and the task manager that
 * goes with them.
 */
import { DeclareOfflineFeature } from '../../offline/declareOfflineFeature';
import { taskManagerUtils } from '../../offline/taskManagers';
import { assignRoleOperation, unassignRoleOperation } from './operations';

export const PoolMemberOfflineFeature = DeclareOfflineFeature('PoolMember')(
  { assignRole: assignRoleOperation, unassignRole: unassignRoleOperation },
  taskManagerUtils.create('PoolMember'),
);
