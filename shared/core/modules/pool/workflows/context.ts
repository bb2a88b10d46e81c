import { productAnalytics } from 'platform/analytics';
import { call, type SagaGenerator, select } from 'typed-redux-saga';
import { dateFormatter } from '../../../localisation/dateFormatter';
import { setMomentLocale } from '../../../localisation/dateLocale';
import { i18n, i18nReady } from '../../../localisation/i18n';
import { numberFormatter } from '../../../localisation/numberFormatter';
import { waitFor } from '../../../runtime/sagaHelpers';
import { selectCurrentUserPools } from '../../user/selectors';
import type { UserSlice } from '../../user/types';
import type { PoolStateActions } from '../actions';
import { selectCurrentPool, selectCurrentPoolLanguage, selectCurrentPoolLocation, selectPools } from '../selectors';
import type { PoolSlice } from '../types';

/** Texts, dates and numbers speak the language of the current pool. */
export function* updatePoolLanguageSaga(): SagaGenerator<void> {
  // A language chosen earlier would end the wait for the first texts, and what is told meanwhile would come as keys.
  yield* call(() => i18nReady);
  const pool = yield* select(selectCurrentPool);
  if (!pool) return;
  const { poolLanguage } = pool;
  setMomentLocale(poolLanguage);
  numberFormatter.setLocale(poolLanguage);
  dateFormatter.setLocale(poolLanguage);
  if (i18n.language === poolLanguage) return;
  try {
    yield* call([i18n, i18n.changeLanguage], poolLanguage);
  } catch (error) {
    console.error('Cannot change the language', error);
  }
  // Whoever went back while these texts were loading found the right language still there.
  const currentLanguage = yield* select(selectCurrentPoolLanguage);
  if (currentLanguage !== poolLanguage) yield* updatePoolLanguageSaga();
}

/** Tells product analytics where the user is, once the pool and the user's role in it are known. */
export function* changePoolAnalyticsSaga({ payload }: ReturnType<typeof PoolStateActions.setPoolLocation>) {
  const { poolId } = payload;
  yield* waitFor((state: PoolSlice & UserSlice) => selectPools(state)[poolId] && selectCurrentUserPools(state));
  const pool = (yield* select(selectPools))[poolId];
  const membership = (yield* select(selectCurrentUserPools))?.[poolId];
  const isStillThere = (yield* select(selectCurrentPoolLocation))?.poolId === poolId;
  if (!pool || !membership || !isStillThere) return;
  productAnalytics.setTrackContextCurrentPool({ id: poolId, name: pool.name, role: membership.role });
}
