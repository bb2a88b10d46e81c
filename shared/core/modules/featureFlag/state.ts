/*
 * Keeps the flags in the store and on the device, starting from the app's own values.
 */
import { createReducer } from '@reduxjs/toolkit';
import { persistReducer } from '../../runtime/persistence';
import { FeatureFlagsStateActions } from './actions';
import type { FeatureFlagState, FeatureFlags } from './types';

/**
 * The saga waits for the restoring under this same key before it applies any answer.
 */
export const FEATURE_FLAGS_STORAGE_KEY = 'featureFlags';

/**
 * These are not merged into a set: a flag missing from the service's first answer becomes
 * undefined.
 */
export const defaultFeatureFlags: FeatureFlags = {
  SHOW_OUTDATED_VERSION_BANNER: false,
  ENABLE_VISION_CAMERA_ON_ANDROID: false,
  ENABLE_VISION_CAMERA_ON_IOS: false,
  ENTER_ROOM_NAME_VARIANT: 'name-with-tip',
};

const initialState: FeatureFlagState = { items: defaultFeatureFlags };

/** Signing out changes nothing here: the flags hold until the service sends others. */
export const featureFlagReducers = persistReducer(
  { key: FEATURE_FLAGS_STORAGE_KEY, version: 0 },
  createReducer(initialState, (builder) => {
    builder
      .addCase(FeatureFlagsStateActions.set, (_state, { payload }) => ({ items: payload }))
      .addCase(FeatureFlagsStateActions.setPartial, ({ items }, { payload }) => ({ items: { ...items, ...payload } }));
  }),
);
