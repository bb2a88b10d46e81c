import { productAnalytics } from 'platform/analytics';
import { call, select } from 'typed-redux-saga';
import { i18n } from '../../../localisation';
import { dateFormatter } from '../../../localisation/dateFormatter';
import { setMomentLocale } from '../../../localisation/dateLocale';
import { numberFormatter } from '../../../localisation/numberFormatter';
import { waitFor } from '../../../runtime/sagaHelpers';
import { selectCurrentUserPools } from '../../user/selectors';
import type { UserSlice } from '../../user/types';
import type { PoolStateActions } from '../actions';
import { selectCurrentPool, selectCurrentPoolLocation, selectPools } from '../selectors';
import type { PoolSlice } from '../types';

/** Texts, dates and numbers speak the language of the current pool. */
export function* updatePoolLanguageSaga() {
  for (let isSettled = false; !isSettled; ) {
    const pool = yield* select(selectCurrentPool);
    if (!pool) return;
    const { poolLanguage } = pool;
    setMomentLocale(poolLanguage);
    numberFormatter.setLocale(poolLanguage);
    dateFormatter.setLocale(poolLanguage);
    if (i18n.language !== poolLanguage) {
      try {
        yield* call([i18n, i18n.changeLanguage], poolLanguage);
      } catch (error) {
        console.error('Cannot change the language', error);
      }
    }
    // Back in the first pool while the second one's texts were loading, the language looked right already.
    const current = yield* select(selectCurrentPool);
    isSettled = current?.poolLanguage === poolLanguage;
  }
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
