import type { MonitoringContext } from 'platform/monitoring/contract';

/** What is switched from afar. The service may send more flags than the app knows. */
export type FeatureFlags = {
  readonly SHOW_OUTDATED_VERSION_BANNER?: boolean;
  readonly ENABLE_VISION_CAMERA_ON_ANDROID?: boolean;
  readonly ENABLE_VISION_CAMERA_ON_IOS?: boolean;
  /** "name-with-tip", "name-and-emoji-with-tip" or "name-only"; anything else means the first. */
  readonly ENTER_ROOM_NAME_VARIANT?: string;
  /** Monitoring starts once it is there. */
  readonly DATADOG_CONFIG?: MonitoringContext;
  readonly [flag: string]: unknown;
};

export type FeatureFlagState = { items: FeatureFlags };

/** The part of the store's state that this domain's selectors read. */
export type FeatureFlagSlice = { featureFlag: FeatureFlagState };
