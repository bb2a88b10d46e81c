/*
 * Subscribes to documents of a pool and returns the latest value, or `undefined` until there is
 * one. `subscribe` is a dependency of the effect, so it must be a stable function: an inline one
 * would subscribe anew on each render.
 */
import { useEffect, useState } from 'react';
import { Firestore } from 'shared/core/backend/documents';

/** Follows something of the pool from the moment on in which it's asked for. */
function usePoolDocuments<Value>(
  subscribe: (poolId: string, callback: (value: Value) => void) => () => void,
  poolId: string | undefined,
  disabled: boolean,
): Value | undefined {
  const [value, setValue] = useState<Value>();
  useEffect(() => {
    if (!poolId || disabled) return;
    const unsubscribe = subscribe(poolId, setValue);
    // The value is cleared too, or the documents of the former pool would pass for those of the
    // next.
    return () => {
      unsubscribe();
      setValue(undefined);
    };
  }, [subscribe, poolId, disabled]);
  return value;
}

export const useConversationKizeoForms = (poolId: string | undefined, disabled: boolean) =>
  usePoolDocuments(Firestore.subscribeToKizeoForms, poolId, disabled);

export const useDaxiumLinkDetails = (poolId: string | undefined, disabled: boolean) =>
  usePoolDocuments(Firestore.subscribeToDaxiumLinkDetails, poolId, disabled);
