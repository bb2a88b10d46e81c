/*
 * Registers the alert and dummy reducers, their saga and the offline bundle with the runtime
 * store, then publishes a small driver on `window.app`. Tests reach it through `page.evaluate`:
 * signing in starts the subscription, attaching dispatches an upload action, and the getters read
 * the state of that same store.
 */
import { files } from 'platform/files';
import { identity } from 'platform/identity';
import { ModernFileHelper } from 'shared/core/files';
import { type AlertSlice, alertReducers } from 'shared/core/modules/alert';
import {
  DummyActions,
  DummySelectors,
  DummySubscriptionActions,
  dummyReducer,
  dummySaga,
} from 'shared/core/modules/dummy';
import { DummyOfflineFeature } from 'shared/core/modules/dummy/offlineFeature';
import { offlineBundleSagas, offlineReduxBundle } from 'shared/core/offline/offlineReduxBundle';
import { getStore, injectReducer, injectSaga } from 'shared/core/runtime/store';

const store = getStore<Parameters<typeof DummySelectors.selectAll>[0] & AlertSlice>();
injectReducer('alert', alertReducers);
injectReducer('dummy', dummyReducer);
injectSaga(dummySaga);
injectSaga(offlineBundleSagas);
offlineReduxBundle.inject(store.getState, injectReducer, injectSaga);

/** The sample feature without a screen: the tests do what a person would press, and read what would be shown. */
const app = {
  files,
  ModernFileHelper,
  // The subscription waits for the sign-in: when the token is refused, the promise rejects and
  // nothing is subscribed.
  async signIn(token: string) {
    await identity.signInWithCustomToken(token);
    store.dispatch(DummySubscriptionActions.subscribe());
  },
  // Returns right after dispatching, before anything is uploaded, so callers have to poll
  // `getAttachments` for the outcome.
  attach(...attached: Parameters<typeof DummyActions.uploadAndAttachFiles>[0]['files']) {
    const currentUserId = identity.currentIdentity()?.uid ?? '';
    store.dispatch(DummyActions.uploadAndAttachFiles({ id: 'site', files: attached, currentUserId }));
  },
  tryAgain: () => DummyOfflineFeature.taskManager.execute(),
  getAttachments: () => DummySelectors.select('site')(store.getState())?.files ?? [],
  getAlert: () => store.getState().alert.type,
};

declare global {
  interface Window {
    app: typeof app;
  }
}

window.app = app;
