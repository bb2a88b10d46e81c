/*
 * Defines the actions that ask for companies, with or without an id, and the one that stores them.
 */
import { createAction } from '@reduxjs/toolkit';
import type { CompanyState } from './types';

export const CompanyActions = {
  subscribe: createAction('@company/subscribe'),
  subscribeTo: createAction<{ companyId: string }>('@company/subscribeTo'),
  unsubscribe: createAction('@company/unsubscribe'),
  unsubscribeFrom: createAction<{ companyId: string }>('@company/unsubscribeFrom'),
};

/**
 * Carries the whole table, not an addition.
 */
export const CompanyStateActions = {
  set: createAction<CompanyState['companies']>('@company/state/set'),
};
