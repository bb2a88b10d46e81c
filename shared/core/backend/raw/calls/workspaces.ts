/*
 * Maps the name of each workspace call to its payload and answer: onboarding, creation, logo,
 * planning and facts about the pool's company. The onboarding calls take no payload.
 */
import type { RawNotificationSource } from '../room';
import type { NoPayload, RawUploadTarget } from './value';

export type WorkspaceCalls = {
  acknowledgeConversationOnboarding: { payload: NoPayload; answer: undefined };
  acknowledgePoolOnboarding: { payload: NoPayload; answer: undefined };
  changePoolNotificationSource: {
    payload: { poolId: string; allowedNotificationSource: RawNotificationSource };
    answer: undefined;
  };
  createOwnWorkspace: {
    payload: { name: string; language: string; timeZone: string };
    /** The new pool's id. */
    answer: string;
  };
  /**
   * First step of changing the logo: the client puts the file at the `uploadUrl` answered here,
   * then hands the `storagePath` to `updateLogoPool`.
   */
  createPoolLogoUploadPath: { payload: { poolId: string; filename: string }; answer: RawUploadTarget };
  disablePlanningFeature: { payload: { poolId: string }; answer: undefined };
  enablePlanningFeature: { payload: { poolId: string }; answer: undefined };
  isWorkspaceNameTaken: { payload: { name: string }; answer: boolean };
  setPoolAcquisitionSource: { payload: { poolId: string; acquisitionSource: string }; answer: undefined };
  setPoolCompanyIndustry: { payload: { poolId: string; companyIndustry: string }; answer: undefined };
  setPoolCompanySize: { payload: { poolId: string; companySize: string }; answer: undefined };
  setPoolCreationReason: { payload: { poolId: string; poolCreationReason: string }; answer: undefined };
  updateLogoPool: {
    /**
     * The `storagePath` from `createPoolLogoUploadPath`; the file has to be uploaded before this
     * call uses it.
     */
    payload: { poolId: string; storagePath: string };
    /** Where the logo can be downloaded. */
    answer: string;
  };
};
