export { setActor } from './actions';
export { ActorContext, ActorProvider, useActor } from './actorProvider';
export { type Auth, AuthProvider, useAuth } from './authProvider';
export { GuardHooks, GuardHooks as Guard } from './guardHooks';
export { selectActor } from './selectors';
export { actorReducer } from './state';
export type * from './types';
