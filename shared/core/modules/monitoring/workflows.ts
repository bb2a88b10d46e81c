import { call, select } from 'typed-redux-saga';
import { DatadogService } from '../../runtime/monitoring';
import { waitFor } from '../../runtime/sagaHelpers';
import { selectFeatureFlag } from '../featureFlag/selectors';
import { selectCurrentUserAuth } from '../user/selectors';

/** Monitoring starts once its configuration has come with the flags, now or in an earlier run. */
export function* datadogSagas() {
  const configuration = yield* waitFor(selectFeatureFlag('DATADOG_CONFIG'));
  yield* call(DatadogService.init, configuration);
  const userAuth = yield* select(selectCurrentUserAuth);
  yield* call(DatadogService.setUser, userAuth && { id: userAuth.uid });
}
