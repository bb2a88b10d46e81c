import { createAction } from '@reduxjs/toolkit';

/** The subscription; what is done to dummies goes through the offline bundle. */
export const DummyActions = {
  subscribe: createAction('dummy/subscribe'),
  unsubscribe: createAction('dummy/unsubscribe'),
};
