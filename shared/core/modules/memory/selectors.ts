/*
 * Reads the memory slice, whose shared and platform parts are persisted separately in state.ts.
 * Selectors of kept work go through `selectOwn`, which narrows a record filed by user to the
 * signed-in one; they therefore need the user slice as well. Those that take a room or a card
 * variant return a selector, memoized so that the same argument gives the same function again.
 */
import { weakMapMemoize } from '@reduxjs/toolkit';
import type { ByUser } from '../../runtime/byUser';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import type { MemorySlice, PromotionCardVariant, SharedMemoryState } from './types';

const SSO_SKIP_LASTS_MS = 24 * 60 * 60 * 1000;

export const selectSharedMemoryState = ({ memory }: MemorySlice) => memory.shared;
export const selectAllStoreRehydrated = ({ memory }: MemorySlice) => memory.shared.allStoresRehydrated;
export const selectMemoryBlockedUserIds = ({ memory }: MemorySlice) => memory.shared.blockedUserIds;

/** Whether the user is to be left alone with single sign-on for now. */
export function selectHasRecentlySkippedSSO({ memory }: MemorySlice): boolean {
  const { ssoLinkSkippedAt } = memory.shared;
  // The answer depends on the clock, so it can turn from true to false without any change in the
  // store. A time that can't be parsed gives NaN, for which the comparison is false.
  return ssoLinkSkippedAt !== undefined && Date.now() - Date.parse(ssoLinkSkippedAt) <= SSO_SKIP_LASTS_MS;
}

/**
 * A room that was never declined has no entry, and the comparison turns that undefined into false.
 */
export const selectHasDeniedSetRoomLocation = weakMapMemoize(
  (roomId: string) =>
    ({ memory }: MemorySlice) =>
      memory.shared.deniedSetRoomLocation[roomId] === true,
);

/** What the signed-in user has done, and the back end may not have heard of. */
const selectOwn =
  <Value>(select: (shared: SharedMemoryState) => ByUser<Value> | undefined) =>
  (state: MemorySlice & UserSlice): Readonly<Record<string, Value>> =>
    select(state.memory.shared)?.[selectCurrentUserId(state) ?? ''] ?? {};

/**
 * These five give an empty record, not undefined, when the user has kept nothing, so the sagas can
 * loop over the result without a check.
 */
export const selectUnsentCorrections = selectOwn(({ unsentCorrections }) => unsentCorrections);
export const selectUntoldRoomEdits = selectOwn(({ untoldRoomEdits }) => untoldRoomEdits);
export const selectUntoldNewMembers = selectOwn(({ untoldNewMembers }) => untoldNewMembers);
export const selectUntoldChoices = selectOwn(({ untoldChoices }) => untoldChoices);
export const selectUntoldTemplates = selectOwn(({ untoldTemplates }) => untoldTemplates);

/**
 * Counts entries, not their contents. This works because the reducer removes a room once its last
 * edit or member is forgotten.
 */
export const selectHasUntold = (state: MemorySlice & UserSlice): boolean =>
  [
    selectUnsentCorrections,
    selectUntoldRoomEdits,
    selectUntoldNewMembers,
    selectUntoldChoices,
    selectUntoldTemplates,
  ].some((select) => Object.keys(select(state)).length > 0);

export const selectIsTourUntold = ({ memory }: MemorySlice) => memory.shared.isTourUntold === true;

export const selectNativeMemoryState = ({ memory }: MemorySlice) => memory.platform;

export const selectPromotionCardDismissedStatus = weakMapMemoize(
  (variant: PromotionCardVariant) =>
    ({ memory }: MemorySlice) =>
      memory.platform.promotionCardDismissed[variant],
);

export const selectCameraPreferences = ({ memory }: MemorySlice) => memory.platform.cameraPreferences;
export const selectCameraPreferencesSelectedAspectRatioLabel = (state: MemorySlice) =>
  selectCameraPreferences(state).aspectRatioLabel;
export const selectCameraPreferencesCameraPosition = (state: MemorySlice) =>
  selectCameraPreferences(state).cameraPosition;
export const selectCameraPreferencesFlashMode = (state: MemorySlice) => selectCameraPreferences(state).flashMode;
