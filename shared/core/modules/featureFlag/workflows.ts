/*
 * Carries flags from the service through a channel into the store, and from there to the
 * analytics. The first answer replaces what was stored, and later ones are merged into it.
 */
import { productAnalytics } from 'platform/analytics';
import type { FlagMap } from 'platform/featureFlags/contract';
import { buffers, eventChannel } from 'redux-saga';
import { call, put, select, spawn, take, takeEvery } from 'typed-redux-saga';
import { ANALYTICS_VERBOSE } from '../../runtime/buildSwitches';
import { waitForRestored } from '../../runtime/persistence';
import { allStoresRehydrated } from '../memory/actions';
import { FeatureFlagsStateActions } from './actions';
import { LaunchDarklyService } from './launchDarklyService';
import { selectFeatureFlags } from './selectors';
import { FEATURE_FLAGS_STORAGE_KEY } from './state';

/** Each event of the analytics tells under which flags it happened. */
function* trackFlagsSaga() {
  productAnalytics.setTrackContextFeatureFlags(yield* select(selectFeatureFlags));
}

async function startService(emit: (flags: FlagMap) => void): Promise<void> {
  // Must come first: subscribing while there is no instance has no effect.
  await LaunchDarklyService.init();
  LaunchDarklyService.subscribe(emit);
}

const openFlagChannel = () =>
  eventChannel<FlagMap>(
    (emit) => {
      // The channel needs its closing function at once, so the start is not awaited. If it fails,
      // the channel stays silent and the app keeps the flags it has.
      startService(emit).catch((error) => console.error('The flag service cannot start', error));
      return () => LaunchDarklyService.unsubscribe();
    },
    // Each map holds all flags.
    buffers.sliding(1),
  );

function* followFlagsSaga() {
  const channel = yield* call(openFlagChannel);
  // What was stored may not replace what the service answers.
  yield* waitForRestored(FEATURE_FLAGS_STORAGE_KEY);
  // With { STORED: 1 } restored, a first answer { FIRST: 1 } leaves just that, and { SECOND: 2 }
  // then gives both.
  let update = FeatureFlagsStateActions.set;
  for (;;) {
    const flags = yield* take(channel);
    if (ANALYTICS_VERBOSE) console.log('Feature flags received:', flags);
    yield* put(update(flags));
    yield* call(trackFlagsSaga);
    update = FeatureFlagsStateActions.setPartial;
  }
}

export function* featureFlagSagas() {
  // Stored flags thus reach the analytics even if the service never answers.
  yield* takeEvery(allStoresRehydrated, trackFlagsSaga);
  yield* spawn(followFlagsSaga);
}
