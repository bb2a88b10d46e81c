/*
 * Maps the name of each state slice to the reducer that computes it, in one table from which both
 * the store's content and its type are derived. injectSharedRedux hands platformReducers to the
 * store before it starts the sagas, so a saga that selects in its first step finds its slice. The
 * keys are the property names in the state and needn't match the module's: modularFolders comes
 * from modules/modularFolder, photoTab from modules/miniMedia. Whoever renames a key moves that
 * part of the state, and selectors that read the old name no longer find it.
 */
import type { Reducer } from '@reduxjs/toolkit';
import { actorReducer } from '../modules/actor';
import { alertReducers } from '../modules/alert';
import { appReducers } from '../modules/app';
import { companyReducer } from '../modules/company';
import { directoryReducers } from '../modules/directory';
import { draftReducer } from '../modules/draft';
import { dummyReducer } from '../modules/dummy';
import { emojiReducer } from '../modules/emoji';
import { featureFlagReducers } from '../modules/featureFlag';
import { fileBucketReducers } from '../modules/fileBucket';
import { filterReducers } from '../modules/filter';
import { formReducers } from '../modules/form';
import { loaderReducers } from '../modules/loader';
import { loginReducer } from '../modules/login';
import { mapOverlayReducers } from '../modules/mapOverlay';
import { memoryReducers } from '../modules/memory';
import { messageReducers } from '../modules/message';
import { messageDataReducer } from '../modules/messageData';
import { miniMediaReducers, PhotoTabSlice } from '../modules/miniMedia';
import { modularFolderReducers } from '../modules/modularFolder';
import { modularFolderHistoryReducers } from '../modules/modularFolderHistory';
import { offlineMessageReducers } from '../modules/offlineMessage';
import { permissionRequestStrategyReducers } from '../modules/permissionRequestStrategy';
import { poolReducers } from '../modules/pool';
import { poolAddonsReducer } from '../modules/poolAddons';
import { poolMemberReducers } from '../modules/poolMember';
import { reportTemplateReducers } from '../modules/reportTemplate';
import { roomReducers } from '../modules/room';
import { roomCardReducers } from '../modules/roomCard';
import { roomSchemaVisibilityReducers } from '../modules/roomSchemaVisibility';
import { schemaReducers } from '../modules/schema';
import { schemaTemplateReducers } from '../modules/schemaTemplate';
import { uploadReducers } from '../modules/upload';
import { userReducers } from '../modules/user';
import { UserContactInfosSlice } from '../modules/userContactInfos';
import { userPoolReducers } from '../modules/userPool';

/** The slices that exist from the start, in the order in which they enter the store. */
export const commonReducers = {
  app: appReducers,
  alert: alertReducers,
  room: roomReducers,
  user: userReducers,
  reportTemplate: reportTemplateReducers,
  pool: poolReducers,
  poolAddons: poolAddonsReducer,
  poolMember: poolMemberReducers,
  company: companyReducer,
  message: messageReducers,
  messageData: messageDataReducer,
  fileBucket: fileBucketReducers,
  directory: directoryReducers,
  miniMedia: miniMediaReducers,
  photoTab: PhotoTabSlice.reducer,
  loader: loaderReducers,
  memory: memoryReducers,
  mapOverlay: mapOverlayReducers,
  schema: schemaReducers,
  modularFolders: modularFolderReducers,
  schemaTemplate: schemaTemplateReducers,
  filter: filterReducers,
  userPool: userPoolReducers,
  roomSchemaVisibility: roomSchemaVisibilityReducers,
  featureFlag: featureFlagReducers,
  modularFolderHistory: modularFolderHistoryReducers,
  dummy: dummyReducer,
  permissionRequestStrategy: permissionRequestStrategyReducers,
  roomCard: roomCardReducers,
  offlineMessage: offlineMessageReducers,
  upload: uploadReducers,
  userContactInfos: UserContactInfosSlice.reducer,
  login: loginReducer,
  emoji: emojiReducer,
  draft: draftReducer,
  actor: actorReducer,
  form: formReducers,
} satisfies Record<string, Reducer>;

/**
 * A shallow copy: a new object around the same reducer functions. A key written after the spread
 * would join the common ones, and one that repeats a common name would replace that reducer but
 * keep its place in the order.
 */
export const platformReducers = { ...commonReducers };

/**
 * Each key gets the type that its reducer returns, so a new entry in the table appears here
 * without a second edit. This relies on satisfies above: an annotation as Record<string, Reducer>
 * would widen the keys to plain strings. Slices that enter later through injectReducer aren't part
 * of this type.
 */
export type RootState = { [Key in keyof typeof platformReducers]: ReturnType<(typeof platformReducers)[Key]> };
