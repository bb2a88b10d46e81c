/*
 * Binds the calls about workspaces, which the payloads call pools. Several methods take plain
 * arguments and build the payload object from them; the constants above the exported object are
 * the bound calls that they use. Names don't match everywhere: `updatePoolLogo` performs
 * `updateLogoPool`, so look for both when tracing a call.
 */
import type { RawNotificationSource } from '../raw';
import { givesNothing, givesResult } from './answers';

const changePoolNotificationSource = givesResult('changePoolNotificationSource');
const createOwnWorkspace = givesResult('createOwnWorkspace');
const isWorkspaceNameTaken = givesResult('isWorkspaceNameTaken');
const disablePlanningFeature = givesNothing('disablePlanningFeature');
const enablePlanningFeature = givesNothing('enablePlanningFeature');
const setPoolAcquisitionSource = givesNothing('setPoolAcquisitionSource');
const setPoolCompanyIndustry = givesNothing('setPoolCompanyIndustry');
const setPoolCompanySize = givesNothing('setPoolCompanySize');

type PoolNotificationFilter = { poolId: string; notificationFilter: RawNotificationSource };

export const workspaceApi = {
  acknowledgeConversationOnboarding: givesNothing('acknowledgeConversationOnboarding'),
  acknowledgePoolOnboarding: givesNothing('acknowledgePoolOnboarding'),
  // The filter travels under another name, `allowedNotificationSource`, and in a call that speaks
  // of a source.
  changePoolNotificationFilter: ({ poolId, notificationFilter }: PoolNotificationFilter) =>
    changePoolNotificationSource({ poolId, allowedNotificationSource: notificationFilter }),
  /** Resolves with the new pool's id. */
  createOwnWorkspace: (name: string, language: string, timeZone: string) =>
    createOwnWorkspace({ name, language, timeZone }),
  createPoolLogoUploadPath: givesResult('createPoolLogoUploadPath'),
  // Wraps the bare name in an object, as the payload has named members.
  isWorkspaceNameTaken: (name: string) => isWorkspaceNameTaken({ name }),
  // Both arguments are strings, so the compiler doesn't notice when they are swapped.
  setPoolAcquisitionSource: (poolId: string, acquisitionSource: string) =>
    setPoolAcquisitionSource({ poolId, acquisitionSource }),
  setPoolCompanyIndustry: (poolId: string, companyIndustry: string) =>
    setPoolCompanyIndustry({ poolId, companyIndustry }),
  setPoolCompanySize: (poolId: string, companySize: string) => setPoolCompanySize({ poolId, companySize }),
  setPoolCreationReason: givesNothing('setPoolCreationReason'),
  // The flag itself isn't sent: it picks one of two calls, each of which gets only the pool's id.
  togglePlanning: (poolId: string, enabled: boolean) =>
    enabled ? enablePlanningFeature({ poolId }) : disablePlanningFeature({ poolId }),
  updatePoolLogo: givesResult('updateLogoPool'),
};
