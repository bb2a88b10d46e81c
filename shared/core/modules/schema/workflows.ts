import { buffers, type Channel, channel } from 'redux-saga';
import { all, call, delay, fork, put, select, spawn, take, takeLatest } from 'typed-redux-saga';
import { Api } from '../../backend/api';
import { Firestore } from '../../backend/documents';
import type { Schema } from '../../domain/schema/types';
import { i18n } from '../../localisation';
import { takeCountedDeep } from '../../runtime/sagaHelpers';
import { showError } from '../alert/actions';
import { followCurrentPool } from '../pool/followCurrentPool';
import { follow } from '../user/follow';
import { SchemaActions, SchemaStateActions } from './actions';
import { OfflineSchemaSelectors, OfflineSchemaStateActions } from './offlineBundle';
import { selectAreSchemasLoaded, selectSchemasExcludingPool } from './selectors';

/** Whoever drags schemas about makes many orders, of which only the last one counts. */
const REORDER_PAUSE_MS = 1000;

/** A quick network brings the schemas sooner. */
const KEPT_SCHEMAS_PAUSE_MS = 1000;

/** Not all of the pool's schemas, unless it says so. */
type Delivery = { poolId: string; schemas: readonly Schema[]; isWhole: boolean };
type Subscribe = (poolId: string, deliver: (schemas: Schema[], isWhole?: boolean) => void) => () => void;

/**
 * One delivery after the other, each until it is in the store: the feature forgets what it doesn't receive again, so the
 * other pools' schemas go along.
 */
function* receiveSchemasSaga(deliveries: Channel<Delivery>) {
  for (;;) {
    const { poolId, schemas, isWhole } = yield* take(deliveries);
    const others = yield* select(isWhole ? selectSchemasExcludingPool(poolId) : OfflineSchemaSelectors.selectAll);
    const received = Object.fromEntries(schemas.map((schema) => [schema.id, schema]));
    yield* put(OfflineSchemaStateActions.receive({ ...others, ...received }));
    yield* take(OfflineSchemaStateActions.set);
    if (isWhole) yield* put(SchemaStateActions.setSchemasLoadedForPoolId({ poolId }));
  }
}

/** Others are asked for first, and on a silent network nobody answers them for long. What the device has shows meanwhile. */
function* showKeptSchemasSaga(poolId: string, deliveries: Channel<Delivery>) {
  yield* delay(KEPT_SCHEMAS_PAUSE_MS);
  if (yield* select(selectAreSchemasLoaded(poolId))) return;
  const schemas = yield* call(Firestore.getKeptSchemas, poolId);
  const areLoaded = yield* select(selectAreSchemasLoaded(poolId));
  if (schemas.length > 0 && !areLoaded) deliveries.put({ poolId, schemas, isWhole: false });
}

/** All forms of a large workspace take their time, and its rooms need only the one that shapes them. */
function* followSchemasSaga(poolId: string, deliveries: Channel<Delivery>) {
  const followEach = (subscribe: Subscribe) =>
    follow<Delivery>(
      (deliver) => subscribe(poolId, (schemas, isWhole = false) => deliver({ poolId, schemas, isWhole })),
      (delivery) => deliveries.put(delivery),
    );
  yield* all([
    call(followEach, Firestore.subscribeToRoomSchema),
    call(followEach, Firestore.subscribeToSchemas),
    call(showKeptSchemasSaga, poolId, deliveries),
  ]);
}

function* subscribeToSchemasSaga() {
  const deliveries = channel<Delivery>(buffers.expanding());
  yield* fork(receiveSchemasSaga, deliveries);
  yield* takeCountedDeep(
    SchemaActions.subscribe,
    SchemaActions.unsubscribe,
    (_, { payload: { poolId } }) => followSchemasSaga(poolId, deliveries),
    // The subscription ends with the workflow that follows it.
    () => {},
    ({ payload }) => payload.poolId,
  );
  yield* followCurrentPool(SchemaActions);
}

function* reorderSchemaSaga() {
  yield* takeLatest(SchemaActions.reorderSchemas, function* ({ payload }) {
    yield* put(SchemaStateActions.optimistic.reorderSchemas(payload));
    yield* delay(REORDER_PAUSE_MS);
    try {
      yield* call(Api.reorderSchema, payload);
    } catch (error) {
      console.error('error reordering schema', error);
      yield* put(showError({ title: i18n.t('cannotReorderColumn') }));
    }
  });
}

export function* schemaSagas() {
  yield* spawn(subscribeToSchemasSaga);
  yield* spawn(reorderSchemaSaga);
}
