/*
 * Creates the actions that update or remove a loader; setLoader carries its update both as payload
 * and in the meta.
 */
import { createAction } from '@reduxjs/toolkit';
import type { LoaderUpdate } from './types';
import { createLoaderMeta } from './utils';

export const setLoader = createAction('@loader/setLoader', (loader: LoaderUpdate) => ({
  payload: loader,
  meta: createLoaderMeta(loader),
}));
export const clearLoader = createAction('@loader/clearLoader', (id: string) => ({ payload: { id } }));
