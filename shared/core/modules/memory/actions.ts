/*
 * Builds the Redux actions that the reducers in state.ts and the sagas in repeatUntold.ts react
 * to. The keep and forget actions come in pairs: the first files a piece of a user's work that the
 * back end may not have yet, the second takes it out again. Both carry a userId, because the work
 * is stored by user and outlives a sign-out. The others set flags, blocked users and camera
 * preferences for whoever uses the device now.
 */
import { createAction, type UnknownAction } from '@reduxjs/toolkit';
import type { ModularRecordProperties } from '../../domain/record/types';
import type { AspectRatioLabel, CameraPosition, FlashMode } from './cameraPreferences';
import type { ChosenTemplate, Correction, PromotionCardVariant } from './types';

export { allStoresRehydrated } from '../../runtime/persistence';

/** Who did it. On this device their work waits for them. */
type Owned = { userId: string };
/**
 * Kept ids are merged into those of the room and forgotten ones are taken out, so forgetting bob
 * after keeping bob and cara leaves cara.
 */
type NewMembers = Owned & { roomId: string; userIds: readonly string[] };
/**
 * When an edit is forgotten, only the keys of `update` count: its values are not compared with the
 * kept ones.
 */
type RoomEdit = Owned & { roomId: string; update: ModularRecordProperties };

/**
 * setSSOElevationSkipped reads the clock while the action is made and carries the time in `meta`,
 * so the reducer stays pure and just copies it.
 */
export const MemoryStateActions = {
  addBlockedUser: createAction<{ userId: string }>('@memory/ADD_BLOCKED_USER'),
  setSSOElevationSkipped: createAction('@memory/SET_SSO_ELEVATION_SKIPPED', () => ({
    payload: undefined,
    meta: { skippedAt: new Date().toISOString() },
  })),
  resetSSOElevationSkipped: createAction('@memory/RESET_SSO_ELEVATION_SKIPPED'),
  deniedSetRoomLocation: createAction<{ roomId: string }>('@memory/DENIED_SET_ROOM_LOCATION'),
  keepCorrection: createAction<Owned & { correction: Correction }>('@memory/KEEP_CORRECTION'),
  /** Unless there is a newer one of the same message. */
  forgetCorrection: createAction<Owned & { correction: Correction }>('@memory/FORGET_CORRECTION'),
  setTourUntold: createAction<boolean>('@memory/SET_TOUR_UNTOLD'),
  keepRoomEdit: createAction<RoomEdit>('@memory/KEEP_ROOM_EDIT'),
  forgetRoomEdit: createAction<RoomEdit>('@memory/FORGET_ROOM_EDIT'),
  keepNewMembers: createAction<NewMembers>('@memory/KEEP_NEW_MEMBERS'),
  forgetNewMembers: createAction<NewMembers>('@memory/FORGET_NEW_MEMBERS'),
  /** With the action that makes it again. */
  keepChoice: createAction<Owned & { key: string; action: UnknownAction }>('@memory/KEEP_CHOICE'),
  forgetChoice: createAction<Owned & { key: string }>('@memory/FORGET_CHOICE'),
  keepTemplates: createAction<Owned & { templates: readonly ChosenTemplate[] }>('@memory/KEEP_TEMPLATES'),
  forgetTemplate: createAction<Owned & { requestId: string }>('@memory/FORGET_TEMPLATE'),

  dismissPromotionCard: createAction<{ variant: PromotionCardVariant }>('@memory/DISMISS_PROMOTION_CARD'),
  updateCameraPreferenceSelectedAspectRatioLabel: createAction<AspectRatioLabel>(
    '@memory/UPDATE_CAMERA_PREFERENCE_SELECTED_ASPECT_RATIO_LABEL',
  ),
  updateCameraPreferenceCameraPosition: createAction<CameraPosition>(
    '@memory/UPDATE_CAMERA_PREFERENCE_CAMERA_POSITION',
  ),
  updateCameraPreferenceFlashMode: createAction<FlashMode>('@memory/UPDATE_CAMERA_PREFERENCE_FLASH_MODE'),
};
