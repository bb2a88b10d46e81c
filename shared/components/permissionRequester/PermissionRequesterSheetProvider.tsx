/*
 * Serves the queue's current request. The status decides the way: a permission already there
 * finishes at once, any other opens the sheet, and a grant that comes later closes it. The sheet's
 * end leads to `finish`, which resolves the request and then clears it from the queue.
 */
import { useCallback, useEffect, useRef } from 'react';
import { trackEvent } from 'shared/core/runtime/analytics';
import { type PermissionStatus, Permissions, permissions } from 'shared/core/runtime/permissions';
import { useLatest, useMeshContext } from 'shared/uiKit/hooks';
import { PermissionRequesterContext } from './PermissionRequesterContext';
import { PermissionRequesterSheet } from './PermissionRequesterSheet';
import type { PermissionRequest } from './permissionQueue';
import { usePermissionStatusOf } from './usePermissionStatusOf';

type ServedRequestProps = { permissionRequest: PermissionRequest; onServed: () => void; portalHostname?: string };

/** Answers one request: at once if the permission is there, else once its explainer has gone. */
function ServedRequest({ permissionRequest, onServed, portalHostname }: ServedRequestProps) {
  const { type, trackingFrom, promiseResolver } = permissionRequest;
  const status = usePermissionStatusOf(type);
  const isOpened = useRef(false);
  const isClosedByGrant = useRef(false);
  const isFinished = useRef(false);

  const finish = useCallback(async () => {
    // Both `decide` and the sheet's unmounting can lead here, and the request must be cleared only
    // once.
    if (isFinished.current) return;
    isFinished.current = true;
    let last: PermissionStatus;
    try {
      // Read afresh, since the status of the last render may be out of date by now. If that fails,
      // the request is still answered, so the queue can move on.
      last = await permissions.statusOf(type);
    } catch (error) {
      console.error('Cannot read the status of a permission', type, error);
      last = status ?? 'denied';
    }
    if (isOpened.current && !isClosedByGrant.current) {
      trackEvent({ eventName: 'Permission Explainer Sheet Skipped', type, current_status: last });
    }
    promiseResolver(last);
    onServed();
  }, [type, status, promiseResolver, onServed]);

  const sheet = PermissionRequesterSheet.use({ permissionRequest, onGone: finish, portalHostname });
  const decide = useLatest(async (latestStatus: PermissionStatus) => {
    const wasOpened = isOpened.current;
    if (!Permissions.convertStatusToBoolean(latestStatus)) {
      isOpened.current = true;
      if (!wasOpened) sheet.open();
      // `sheet.isOpen` still holds the value of this render just after `open()`, hence the first
      // check. A change from denied to blocked under an open sheet is tracked again without
      // opening it twice.
      if (!wasOpened || sheet.isOpen) {
        const properties = { type, current_status: latestStatus, from: trackingFrom };
        trackEvent({ eventName: 'Permission Explainer Sheet Opened', ...properties });
      }
    } else if (wasOpened) {
      isClosedByGrant.current = true;
      sheet.close();
    } else {
      await finish();
    }
  });
  // An undefined status hasn't been read yet, so nothing is decided on it.
  useEffect(() => {
    if (status !== undefined) void decide.current(status);
  }, [status, decide]);
  return sheet.element;
}

/** Shows the explainer of whichever request has its turn. */
export function PermissionRequesterSheetProvider({ portalHostname }: { portalHostname?: string }) {
  const { currentPermissionRequest, clearCurrentPermissionRequest } = useMeshContext(PermissionRequesterContext);
  // The id as key mounts a new `ServedRequest` for the next request, so its refs start at false
  // even when the type is the same.
  return currentPermissionRequest ? (
    <ServedRequest
      key={currentPermissionRequest.id}
      permissionRequest={currentPermissionRequest}
      onServed={clearCurrentPermissionRequest}
      portalHostname={portalHostname}
    />
  ) : null;
}
