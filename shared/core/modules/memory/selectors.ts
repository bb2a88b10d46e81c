import { weakMapMemoize } from '@reduxjs/toolkit';
import { selectCurrentUserId } from '../user/selectors';
import type { UserSlice } from '../user/types';
import type { ChosenTemplate, Correction, MemorySlice, PromotionCardVariant } from './types';

const SSO_SKIP_LASTS_MS = 24 * 60 * 60 * 1000;

export const selectSharedMemoryState = ({ memory }: MemorySlice) => memory.shared;
export const selectAllStoreRehydrated = ({ memory }: MemorySlice) => memory.shared.allStoresRehydrated;
export const selectMemoryBlockedUserIds = ({ memory }: MemorySlice) => memory.shared.blockedUserIds;

/** Whether the user is to be left alone with single sign-on for now. */
export function selectHasRecentlySkippedSSO({ memory }: MemorySlice): boolean {
  const { ssoLinkSkippedAt } = memory.shared;
  return ssoLinkSkippedAt !== undefined && Date.now() - Date.parse(ssoLinkSkippedAt) <= SSO_SKIP_LASTS_MS;
}

export const selectHasDeniedSetRoomLocation = weakMapMemoize(
  (roomId: string) =>
    ({ memory }: MemorySlice) =>
      memory.shared.deniedSetRoomLocation[roomId] === true,
);

/** All are the signed-in user's own. */
export const selectUnsentCorrections = (state: MemorySlice & UserSlice): readonly Correction[] =>
  Object.values(state.memory.shared.unsentCorrections?.[selectCurrentUserId(state) ?? ''] ?? {});
export const selectUntoldRoomEdits = (state: MemorySlice & UserSlice) =>
  state.memory.shared.untoldRoomEdits?.[selectCurrentUserId(state) ?? ''] ?? {};
export const selectUntoldNewMembers = (state: MemorySlice & UserSlice) =>
  state.memory.shared.untoldNewMembers?.[selectCurrentUserId(state) ?? ''] ?? {};

export const selectUntoldTemplates = (state: MemorySlice & UserSlice): readonly ChosenTemplate[] =>
  Object.values(state.memory.shared.untoldTemplates?.[selectCurrentUserId(state) ?? ''] ?? {});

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
