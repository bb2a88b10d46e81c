/*
 * Creates a workspace modelled on the current one and moves the user into it. The saga handles the
 * store's side (loader, switch and alerts), while createPool makes the back-end requests and hands
 * back the new pool's id. Each loader state is put under the same id, so whoever watches that id
 * sees LOADING give way to SUCCESS or FAILURE.
 */
import { all, call, delay, put, select } from 'typed-redux-saga';
import { Api } from '../../../backend/api';
import type { Pool } from '../../../domain/pool';
import { i18n } from '../../../localisation';
import { DEFAULT_FALLBACK } from '../../../localisation/languages';
import { BatchActions } from '../../../runtime/batching';
import { showError, showSuccess } from '../../alert/actions';
import { setLoader } from '../../loader/actions';
import { LoaderStatus } from '../../loader/types';
import { PoolActions } from '../actions';
import { createWorkspace } from '../createWorkspace';
import { selectCurrentPool } from '../selectors';
import { PoolRoleType } from '../types';

export const CREATE_POOL_FROM_POOL_LOADER_ID = 'create-pool-from-pool-loader';
/** Shorter, and nobody would read what the loader says. */
export const CREATE_POOL_FROM_POOL_FAKE_LOADING_MS = 3000;

type CreatePoolFromPool = ReturnType<typeof PoolActions.createPoolFromPool>;

async function createPool(
  { name, userJob, companyIndustry, companySize, poolCreationReason }: CreatePoolFromPool['payload'],
  { poolLanguage = DEFAULT_FALLBACK, timeZone }: Pool,
): Promise<string> {
  // Awaited on its own because the calls below need the id. A rejection here skips them and ends
  // in the saga's catch.
  const poolId = await createWorkspace(name, poolLanguage, timeZone);
  // The pool is there. What can't be noted of it now is asked again or does without.
  await Promise.allSettled([
    Api.setUserJob(userJob),
    Api.setPoolCompanyIndustry(poolId, companyIndustry),
    Api.setPoolCompanySize(poolId, companySize),
    Api.setPoolAcquisitionSource(poolId, 'alreadyMember'),
    Api.setPoolCreationReason({ poolId, poolCreationReason }),
  ]);
  return poolId;
}

/** A new workspace that takes its language and time zone from the current one. */
export function* createPoolFromPoolSaga({ payload }: CreatePoolFromPool) {
  const pool = yield* select(selectCurrentPool);
  // Leaves before the loader is set, so none is left turning.
  if (!pool) return;
  const id = CREATE_POOL_FROM_POOL_LOADER_ID;
  yield* put(setLoader({ id, status: LoaderStatus.LOADING }));
  try {
    // Both run side by side and the longer one counts: a creation of 1 second keeps the loader for
    // 3, one of 5 seconds for 5. If the creation fails, the pause is cancelled and the failure
    // shows at once.
    const { poolId } = yield* all({
      poolId: call(createPool, payload, pool),
      pause: delay(CREATE_POOL_FROM_POOL_FAKE_LOADING_MS),
    });
    yield* put(PoolActions.switchPool({ poolId, roleType: PoolRoleType.AT_LEAST_STANDARD }));
  } catch {
    const error = new Error('Error while creating to create the workspace');
    yield* put(
      BatchActions({
        actions: [
          setLoader({ id, status: LoaderStatus.FAILURE, error }),
          showError({ title: i18n.t('internalError') }),
        ],
      }),
    );
    // Else the success alert would follow the failure.
    return;
  }
  yield* put(
    BatchActions({
      actions: [
        showSuccess({ title: i18n.t('poolChanged', { name: payload.name }) }),
        setLoader({ id, status: LoaderStatus.SUCCESS }),
      ],
    }),
  );
}
