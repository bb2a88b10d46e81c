/*
 * Wraps a callback so that the permission's status is read first, the user is asked only if that
 * doesn't suffice, and the callback runs last or not at all.
 */
import { useCallback } from 'react';
import { type PermissionStatus, Permissions, type PermissionType, permissions } from 'shared/core/runtime/permissions';
import { useLatest } from 'shared/uiKit/hooks';
import { usePermissionRequester } from './PermissionRequesterContext';

/**
 * A failed read is logged and gives undefined, which counts as not granted, so the caller goes on
 * to ask.
 */
async function readStatus(type: PermissionType): Promise<PermissionStatus | undefined> {
  try {
    return await permissions.statusOf(type);
  } catch (error) {
    console.error('Cannot read the status of a permission', type, error);
  }
}

/** The callback, which then runs only with the permission: it's asked for if need be. */
export function useEnsurePermission<Args extends unknown[], Result>(
  callback: (...args: Args) => Result | Promise<Result>,
  type: PermissionType,
  trackingFrom: string,
): (...args: Args) => Promise<Result | undefined> {
  const request = usePermissionRequester();
  const latest = useLatest(callback);
  return useCallback(
    async (...args) => {
      const isGranted =
        Permissions.convertStatusToBoolean(await readStatus(type)) ||
        Permissions.convertStatusToBoolean(await request(type, trackingFrom));
      // The callback is looked up after the waiting, so the one from the latest render runs. A
      // refusal gives undefined.
      return isGranted ? latest.current(...args) : undefined;
    },
    [request, latest, type, trackingFrom],
  );
}
