/*
 * Defines how the list of prepared uploads changes: several are added at once, one is taken out by
 * its optimisticId.
 */
import { createAction } from '@reduxjs/toolkit';
import type { PreparedUpload } from './types';

export const UploadStateActions = {
  prepare: createAction<readonly PreparedUpload[]>('@upload/state/PREPARE'),
  forget: createAction('@upload/state/FORGET', (optimisticId: string) => ({ payload: optimisticId })),
};
