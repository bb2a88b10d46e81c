import type { Reducer } from '@reduxjs/toolkit';
import { actorReducer } from '../modules/actor';
import { alertReducers } from '../modules/alert';
import { appReducers } from '../modules/app';
import { dummyReducer } from '../modules/dummy';
import { emojiReducer } from '../modules/emoji';
import { featureFlagReducers } from '../modules/featureFlag';
import { loaderReducers } from '../modules/loader';
import { loginReducer } from '../modules/login';
import { memoryReducers } from '../modules/memory';
import { permissionRequestStrategyReducers } from '../modules/permissionRequestStrategy';
import { poolReducers } from '../modules/pool';
import { poolMemberReducers } from '../modules/poolMember';
import { userReducers } from '../modules/user';
import { UserContactInfosSlice } from '../modules/userContactInfos';

/** The slices that exist from the start, in the order in which they enter the store. */
export const commonReducers = {
  app: appReducers,
  alert: alertReducers,
  user: userReducers,
  pool: poolReducers,
  poolMember: poolMemberReducers,
  loader: loaderReducers,
  memory: memoryReducers,
  featureFlag: featureFlagReducers,
  dummy: dummyReducer,
  permissionRequestStrategy: permissionRequestStrategyReducers,
  userContactInfos: UserContactInfosSlice.reducer,
  login: loginReducer,
  emoji: emojiReducer,
  actor: actorReducer,
} satisfies Record<string, Reducer>;

export const platformReducers = { ...commonReducers };

export type RootState = { [Key in keyof typeof platformReducers]: ReturnType<(typeof platformReducers)[Key]> };
