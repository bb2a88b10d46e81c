/*
 * Brings flags into the store, either replacing all or adding to them.
 */
import { createAction } from '@reduxjs/toolkit';
import type { FeatureFlags } from './types';

export const FeatureFlagsStateActions = {
  set: createAction<FeatureFlags>('@featureFlags/SET'),
  setPartial: createAction<FeatureFlags>('@featureFlags/SET_PARTIAL'),
};
