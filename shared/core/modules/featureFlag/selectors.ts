/*
 * Reads the flags from the store, all together or one at a time. The single selector builds on the
 * general one, so both see the same items.
 */
import { weakMapMemoize } from '@reduxjs/toolkit';
import type { FeatureFlagSlice, FeatureFlags } from './types';

export const selectFeatureFlags = ({ featureFlag }: FeatureFlagSlice) => featureFlag.items;

/** The same flag always gives the same selector. */
export const selectFeatureFlag: <Flag extends keyof FeatureFlags>(
  flag: Flag,
) => (state: FeatureFlagSlice) => FeatureFlags[Flag] = weakMapMemoize(
  <Flag extends keyof FeatureFlags>(flag: Flag) =>
    (state: FeatureFlagSlice) =>
      selectFeatureFlags(state)[flag],
);
