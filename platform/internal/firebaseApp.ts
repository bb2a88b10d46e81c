import { _addOrOverwriteComponent, initializeApp } from 'firebase/app';
import { environment } from '../environment';

declare module 'firebase/app' {
  /** Left out of the library's public types. */
  export function _addOrOverwriteComponent(app: object, component: object): void;
}

/** Identity and live documents belong to one cloud project, and documents are read with the identity's token. */
export const firebaseApp = initializeApp(environment.FIREBASE.APP_CONFIG);

/**
 * The library counts the days on which an app is used, in a database of its own. At each start, nobody would learn who is
 * signed in before that database has answered.
 */
_addOrOverwriteComponent(firebaseApp, {
  name: 'heartbeat',
  type: 'PRIVATE',
  instantiationMode: 'LAZY',
  instanceFactory: () => ({ triggerHeartbeat: async () => {}, getHeartbeatsHeader: async () => '' }),
});
