// The planning comes with its screen. What an earlier start has left in its queues doesn't wait for that.
import '../modules/planning/offlineFeatures';
import { offlineReduxBundle } from '../offline/offlineReduxBundle';
import { getStore, injectReducer, injectReducers, injectSaga } from '../runtime/store';
import { platformReducers } from './reducers';
import { platformSagas } from './workflows';

export type { RootState } from './reducers';

/** Fills the store: every slice first, so that the workflows find the whole state, then the offline features. */
export function injectSharedRedux(): void {
  injectReducers(platformReducers);
  injectSaga(platformSagas);
  offlineReduxBundle.inject(() => getStore().getState(), injectReducer, injectSaga);
}
