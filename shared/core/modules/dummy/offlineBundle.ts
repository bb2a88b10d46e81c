/*
 * Turns the offline feature into the actions and selectors used for dummies. The last argument
 * builds getDummy, which reads the current state anew at each call.
 */
import { offlineReduxBundle } from '../../offline/offlineReduxBundle';
import { DummyOfflineFeature } from './offlineFeature';
import { selectRawDummies } from './selectors';

export const {
  /** Not those that open and close the subscription. */
  Actions: DummyActions,
  Selectors: DummySelectors,
  StateActions: DummyStateActions,
} = offlineReduxBundle.create(
  DummyOfflineFeature,
  { selectRawAggregate: selectRawDummies },
  (getState, selectDummy) => ({ getDummy: (id: string) => selectDummy(id)(getState()) }),
);
