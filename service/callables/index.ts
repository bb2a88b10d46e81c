import { createAppCallables, type VersionLimits } from './app';
import { sampleCallables } from './sample';
import type { CallableTable } from './types';

export const createCallables = (settings: { versionLimits: VersionLimits }): CallableTable => ({
  ...createAppCallables(settings.versionLimits),
  ...sampleCallables,
});
