/*
 * Holds what the device remembers in two reducers, each saved under its own storage key. The
 * shared one has blocked users, declined rooms, the single sign-on skip and the work that the back
 * end may not know of; the platform one has dismissed cards, camera preferences and the pool to
 * start on. Keep actions file work under a user's id, and forget actions remove it. A sign-out
 * resets both parts except for that work, which repeatUntold.ts sends once its user signs in
 * again.
 */
import { createReducer } from '@reduxjs/toolkit';
import { withOwn } from '../../runtime/byUser';
import { createAsyncMigrate, getAsyncStorageMigration } from '../../runtime/migrations';
import { combineSlices, persistReducer } from '../../runtime/persistence';
import { PoolStateActions } from '../pool/actions';
import { UserActions } from '../user/actions';
import { allStoresRehydrated, MemoryStateActions } from './actions';
import { PREFERRED_ASPECT_RATIO_LABEL, PREFERRED_CAMERA_POSITION, PREFERRED_FLASH_MODE } from './cameraPreferences';
import type { MemoryState, NativeMemoryState, SharedMemoryState } from './types';

const initialSharedState: SharedMemoryState = {
  allStoresRehydrated: false,
  blockedUserIds: {},
  deniedSetRoomLocation: {},
};

const sharedReducer = createReducer(initialSharedState, (builder) => {
  builder
    .addCase(allStoresRehydrated, (state) => {
      state.allStoresRehydrated = true;
    })
    .addCase(MemoryStateActions.addBlockedUser, (state, { payload }) => {
      state.blockedUserIds[payload.userId] = true;
    })
    .addCase(MemoryStateActions.setSSOElevationSkipped, (state, { meta }) => {
      state.ssoLinkSkippedAt = meta.skippedAt;
    })
    .addCase(MemoryStateActions.resetSSOElevationSkipped, (state) => {
      delete state.ssoLinkSkippedAt;
    })
    .addCase(MemoryStateActions.deniedSetRoomLocation, (state, { payload }) => {
      state.deniedSetRoomLocation[payload.roomId] = true;
    })
    .addCase(MemoryStateActions.keepCorrection, (state, { payload: { userId, correction } }) => {
      // Filed by message, so a newer correction replaces the older one and only the latest words
      // are sent.
      const unsentCorrections = withOwn(state.unsentCorrections, userId, correction.messageId, correction);
      return { ...state, unsentCorrections };
    })
    .addCase(MemoryStateActions.forgetCorrection, ({ unsentCorrections }, { payload: { userId, correction } }) => {
      const own = unsentCorrections?.[userId];
      const kept = own?.[correction.messageId];
      // An older correction may be forgotten after a newer one was kept: if "Dri" is forgotten
      // while "Dry" is kept, the texts differ and "Dry" stays. The text is a list of parts, hence
      // the comparison as JSON.
      if (own && JSON.stringify(kept?.text) === JSON.stringify(correction.text)) delete own[correction.messageId];
    })
    .addCase(MemoryStateActions.setTourUntold, (state, { payload }) => {
      state.isTourUntold = payload;
    })
    .addCase(MemoryStateActions.keepRoomEdit, (state, { payload: { userId, roomId, update } }) => {
      // Merges by property: a title kept first and a deadline kept later are both there, while a
      // second title replaces the first.
      const edits = { ...state.untoldRoomEdits?.[userId]?.[roomId], ...update };
      return { ...state, untoldRoomEdits: withOwn(state.untoldRoomEdits, userId, roomId, edits) };
    })
    .addCase(MemoryStateActions.forgetRoomEdit, ({ untoldRoomEdits }, { payload: { userId, roomId, update } }) => {
      const own = untoldRoomEdits?.[userId];
      const edits = own?.[roomId];
      // News from another tab can name a room for which this one has kept nothing.
      if (!edits) return;
      for (const key of Object.keys(update)) delete edits[key];
      // A room left with no edits would still count as untold work in `selectHasUntold`.
      if (Object.keys(edits).length === 0) delete own[roomId];
    })
    .addCase(MemoryStateActions.keepNewMembers, (state, { payload: { userId, roomId, userIds } }) => {
      // The set drops repeated ids: bob, then bob and cara, gives bob and cara.
      const all = new Set([...(state.untoldNewMembers?.[userId]?.[roomId] ?? []), ...userIds]);
      return { ...state, untoldNewMembers: withOwn(state.untoldNewMembers, userId, roomId, [...all]) };
    })
    .addCase(MemoryStateActions.forgetNewMembers, (state, { payload: { userId, roomId, userIds } }) => {
      const own = state.untoldNewMembers?.[userId];
      const others = own?.[roomId]?.filter((id) => !userIds.includes(id));
      if (!own || !others) return;
      // With bob and cara kept, forgetting bob leaves cara. When nobody is left the room goes too,
      // or the next sign-in would ask to add an empty list of users.
      if (others.length > 0) own[roomId] = others;
      else delete own[roomId];
    })
    .addCase(MemoryStateActions.keepChoice, (state, { payload: { userId, key, action } }) => {
      // The key stands for what was chosen, so choosing again replaces the action and only the
      // last choice is repeated.
      return { ...state, untoldChoices: withOwn(state.untoldChoices, userId, key, action) };
    })
    .addCase(MemoryStateActions.forgetChoice, ({ untoldChoices }, { payload: { userId, key } }) => {
      delete untoldChoices?.[userId]?.[key];
    })
    .addCase(MemoryStateActions.keepTemplates, (state, { payload: { userId, templates } }) => {
      // Both levels are missing until the first template is kept. Entries go by requestId, so
      // keeping the same request twice leaves one.
      state.untoldTemplates ??= {};
      state.untoldTemplates[userId] ??= {};
      for (const template of templates) state.untoldTemplates[userId][template.requestId] = template;
    })
    .addCase(MemoryStateActions.forgetTemplate, ({ untoldTemplates }, { payload: { userId, requestId } }) => {
      // If a level is missing, the optional chain ends early and nothing is deleted.
      delete untoldTemplates?.[userId]?.[requestId];
    })
    .addCase(UserActions.userDisconnectedFromFirebase, (state) => ({
      ...initialSharedState,
      allStoresRehydrated: state.allStoresRehydrated,
      unsentCorrections: state.unsentCorrections,
      untoldRoomEdits: state.untoldRoomEdits,
      untoldNewMembers: state.untoldNewMembers,
      untoldChoices: state.untoldChoices,
      untoldTemplates: state.untoldTemplates,
    }));
});

const initialPlatformState: NativeMemoryState = {
  promotionCardDismissed: { web: false, library: false, reports: false },
  cameraPreferences: {
    aspectRatioLabel: PREFERRED_ASPECT_RATIO_LABEL,
    cameraPosition: PREFERRED_CAMERA_POSITION,
    flashMode: PREFERRED_FLASH_MODE,
  },
};

const platformReducer = createReducer(initialPlatformState, (builder) => {
  builder
    .addCase(MemoryStateActions.dismissPromotionCard, (state, { payload }) => {
      state.promotionCardDismissed[payload.variant] = true;
    })
    .addCase(MemoryStateActions.updateCameraPreferenceSelectedAspectRatioLabel, (state, { payload }) => {
      state.cameraPreferences.aspectRatioLabel = payload;
    })
    .addCase(MemoryStateActions.updateCameraPreferenceCameraPosition, (state, { payload }) => {
      state.cameraPreferences.cameraPosition = payload;
    })
    .addCase(MemoryStateActions.updateCameraPreferenceFlashMode, (state, { payload }) => {
      state.cameraPreferences.flashMode = payload;
    })
    .addCase(PoolStateActions.setPoolLocation, (state, { payload }) => {
      // Each pool that is entered replaces the last. The initial state has none, so after a
      // sign-out there is no pool to start on.
      state.startPoolId = payload.poolId;
    })
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialPlatformState);
});

/**
 * Used by the platform part alone, whose version below is the same 0.
 */
export const memoryMigrations = { 0: getAsyncStorageMigration('memory', 0) };

/**
 * `allStoresRehydrated` describes the current run, so it is kept out of the storage: a saved true
 * would claim that the stores are restored before they have been read.
 */
export const memoryReducers = combineSlices<MemoryState>({
  shared: persistReducer(
    {
      key: 'sharedMemory',
      blacklist: ['allStoresRehydrated'],
      gathered: [
        'blockedUserIds',
        'deniedSetRoomLocation',
        'unsentCorrections',
        'untoldRoomEdits',
        'untoldNewMembers',
        'untoldChoices',
        'untoldTemplates',
      ],
    },
    sharedReducer,
  ),
  platform: persistReducer(
    { key: 'memory', version: 0, migrate: createAsyncMigrate(memoryMigrations) },
    platformReducer,
  ),
});
