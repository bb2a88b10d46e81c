/*
 * Builds the actions that follow a pool's linked forms and cut the pool off from its account.
 * Those of a subscription carry loader metadata next to their payload, and the two that end
 * something carry none. The loader id is the same whatever the pool, so pools followed at once
 * share one loading status.
 */
import { createAction } from '@reduxjs/toolkit';
import type { KizeoForm } from '../../domain/pool';
import { LoaderStatus } from '../loader/types';
import { createLoaderMeta } from '../loader/utils';

type OfPool = { poolId: string };

export const formLoadingId = 'forms';

/**
 * Curried so that the payload type can be written out while the status fixes the metadata.
 */
const withLoader =
  <Payload>(status: LoaderStatus) =>
  (payload: Payload) => ({ payload, meta: createLoaderMeta({ id: formLoadingId, status }) });

export const subscribeToForms = createAction(
  '@forms/SUBSCRIBE_TO_FORMS_REQUEST',
  withLoader<OfPool>(LoaderStatus.LOADING),
);
export const subscribeToFormsSnapshot = createAction(
  '@forms/SUBSCRIBE_TO_FORMS_SNAPSHOT',
  withLoader<OfPool & { forms: readonly KizeoForm[] }>(LoaderStatus.SUCCESS),
);
export const subscribeToFormsFailure = createAction(
  '@forms/SUBSCRIBE_TO_FORMS_FAILURE',
  (payload: { error: unknown }) => ({
    payload,
    meta: createLoaderMeta({ id: formLoadingId, status: LoaderStatus.FAILURE, error: payload.error }),
  }),
);
export const unsubscribeFromForms = createAction<OfPool>('@forms/UNSUBSCRIBE_FROM_FORMS');

/** Unlinks the pool from its account of the outside app. */
export const disconnectKizeoForms = createAction<OfPool>('@forms/DISCONNECT_KIZEO_FORMS');
