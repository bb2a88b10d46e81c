export { DummyActions as DummySubscriptionActions } from './actions';
export { DummyActions, DummySelectors, DummyStateActions } from './offlineBundle';
export { dummyReducer } from './state';
export type * from './types';
export { dummySaga } from './workflows';
