import type { Reducer } from '@reduxjs/toolkit';
import { alertReducers } from '../modules/alert';
import { appReducers } from '../modules/app';
import { dummyReducer } from '../modules/dummy';
import { loaderReducers } from '../modules/loader';
import { memoryReducers } from '../modules/memory';

/** The slices that exist from the start, in the order in which they enter the store. */
export const commonReducers = {
  app: appReducers,
  alert: alertReducers,
  loader: loaderReducers,
  memory: memoryReducers,
  dummy: dummyReducer,
} satisfies Record<string, Reducer>;

export const platformReducers = { ...commonReducers };

export type RootState = { [Key in keyof typeof platformReducers]: ReturnType<(typeof platformReducers)[Key]> };
