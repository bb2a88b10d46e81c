/*
 * Creates the queue once and offers its `request` in two ways: through the context to components,
 * and through `globalPermissionRequester` to code outside React. Both feed the same queue, whose
 * current request is read as an external store and served by the sheet provider mounted beside the
 * children.
 */
import { type ReactNode, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { globalPermissionRequester } from 'shared/core/runtime/globalPermissionRequester';
import { useMeshContextSetup } from 'shared/uiKit/hooks';
import { PermissionRequesterContext } from './PermissionRequesterContext';
import { PermissionRequesterSheetProvider } from './PermissionRequesterSheetProvider';
import { createPermissionQueue } from './permissionQueue';

/** Holds the app's one queue of permission requests, for the screens and for what has none. */
export function PermissionRequesterContextProvider({ children }: { children?: ReactNode }) {
  const [{ request, clearCurrent, getCurrent, subscribe }] = useState(createPermissionQueue);
  const currentPermissionRequest = useSyncExternalStore(subscribe, getCurrent, getCurrent);
  // Layout effects run before passive ones, so a child that asks through the global in its first
  // `useEffect` already reaches the queue. Unmounting puts the former function back.
  useLayoutEffect(() => {
    const requestWithoutInterface = globalPermissionRequester.request;
    globalPermissionRequester.request = request;
    return () => {
      globalPermissionRequester.request = requestWithoutInterface;
    };
  }, [request]);
  const requester = useMeshContextSetup({
    request,
    currentPermissionRequest,
    clearCurrentPermissionRequest: clearCurrent,
  });
  return (
    <PermissionRequesterContext value={requester}>
      {children}
      <PermissionRequesterSheetProvider />
    </PermissionRequesterContext>
  );
}
