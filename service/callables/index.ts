/*
 * Joins the tables of the single areas into one table, in which a call is looked up by its name.
 * Two of them are built here from the settings, the one for the app and the one for members; the
 * others come ready-made.
 */
import { accountCallables } from './accounts';
import { createAppCallables, type VersionLimits } from './app';
import { aiDirectoryCallables } from './directories/aiCategories';
import { directoryCallables } from './directories/index';
import { dummyCallables } from './dummy';
import { formCallables } from './forms';
import { mapOverlayCallables } from './mapOverlays';
import { createMemberCallables } from './members/index';
import { messageCallables } from './messages/index';
import { placeCallables } from './places';
import { planningCallables } from './planning/index';
import { recordCallables } from './records/index';
import { reportCallables } from './reports/index';
import { roomCallables } from './rooms/index';
import { schemaCallables } from './schemas/index';
import { schemaTemplateCallables } from './schemas/templates';
import type { CallableTable } from './types';
import { uploadCallables } from './uploads';
import { workspaceCallables } from './workspaces/index';

type Settings = {
  /** Begins the links that lead into the app. */
  publicUrl: string;
  /**
   * For example `{ android: '2.0.0' }`, which the version check answers as `versionLimitAndroid`.
   */
  versionLimits: VersionLimits;
};

/**
 * With spreads the later table wins. If two tables had a call of the same name, the earlier one
 * would be replaced without an error, so names have to differ across all of them.
 */
export const createCallables = ({ publicUrl, versionLimits }: Settings): CallableTable => ({
  ...accountCallables,
  ...createAppCallables(versionLimits),
  ...formCallables,
  ...mapOverlayCallables,
  ...createMemberCallables(publicUrl),
  ...messageCallables,
  ...placeCallables,
  ...planningCallables,
  ...recordCallables,
  ...reportCallables,
  ...roomCallables,
  ...aiDirectoryCallables,
  ...directoryCallables,
  ...dummyCallables,
  ...schemaCallables,
  ...schemaTemplateCallables,
  ...uploadCallables,
  ...workspaceCallables,
});
