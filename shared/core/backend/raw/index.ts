import type { RawDirectory, RawMiniMedia } from './directory';
import type { RawDummy } from './dummy';
import type { RawLibrarySchema, RawSchemaLibraryTags } from './library';
import type { RawMessage } from './message';
import type { RawAssignationDetails, RawPlanningResource } from './planning';
import type {
  RawAiDirectorySettings,
  RawCompany,
  RawDaxiumLinkDetails,
  RawForm,
  RawIdentityProvider,
  RawMapOverlay,
  RawPool,
  RawPoolAddons,
  RawPoolAdmin,
  RawPoolMember,
} from './pool';
import type { RawHistoryEntry, RawModularFolder } from './record';
import type { RawRoom, RawUserRoom } from './room';
import type { RawRoomCard } from './roomCard';
import type {
  RawReportTemplate,
  RawRoomSchemaVisibility,
  RawSchema,
  RawSchemaTemplate,
  RawSchemaView,
  RawWorkflow,
} from './schema';
import type { RawOnboarding, RawUser, RawUserPool, RawUserUnreadPools } from './user';

/**
 * Every collection that the client reads, with the form of its documents. The back end writes them through the same
 * table, so neither side can forget a field that the other one counts on.
 */
export type RawCollections = {
  'companies-projection-1n': RawCompany;
  'daxiumLinkDetails-1n': RawDaxiumLinkDetails;
  dummy: RawDummy;
  'flattenedDirectoryTree-1n': RawDirectory;
  forms: RawForm;
  identityProviders: RawIdentityProvider;
  'librarySchemas-projection-3n': RawLibrarySchema;
  'mapOverlays-projection-38': RawMapOverlay;
  'messages-projection-2n': RawMessage;
  'miniMediasProjection-1n': RawMiniMedia;
  'modularFolderHistory-1n': RawHistoryEntry;
  'modularFolders-projection-2n': RawModularFolder;
  onboarding: RawOnboarding;
  'planning-assignation-details-1n': RawAssignationDetails;
  'planning-read-resource-1n': RawPlanningResource;
  'pool-addons-1n': RawPoolAddons;
  'poolAiDirectorySettings-projection-1n': RawAiDirectorySettings;
  'poolMemberPreview-1n': RawPoolMember;
  pools: RawPool;
  'reportTemplates-projection-36': RawReportTemplate;
  'roomCard-1n': RawRoomCard;
  'roomSchemaVisibilities-projection-41': RawRoomSchemaVisibility;
  rooms: RawRoom;
  'schemaLibraryTags-projection-1n': RawSchemaLibraryTags;
  schemaTemplates: RawSchemaTemplate;
  schemaViews: RawSchemaView;
  'schemas-projection-48': RawSchema;
  userPoolsProjection: RawUserPool;
  userRooms: RawUserRoom;
  userUnreadPools: RawUserUnreadPools;
  users: RawUser;
  workflows: RawWorkflow;
  /** One document, "admin". */
  [poolPrivate: `pools/${string}/poolPrivate`]: RawPoolAdmin;
};

export type * from './attachment';
export type * from './condition';
export type * from './directory';
export type * from './dummy';
export type * from './library';
export type * from './message';
export type * from './planning';
export type * from './pool';
export type * from './property';
export type * from './record';
export type * from './room';
export type * from './roomCard';
export type * from './schema';
export type * from './user';
export type * from './value';
