import { useCallback, useEffect, useRef } from 'react';
import { useSelector } from 'react-redux';
import { selectIsActive } from 'shared/core/modules/app';
import { type PermissionStatus, type PermissionType, permissions } from 'shared/core/runtime/permissions';
import { useRender } from 'shared/uiKit/hooks';

/** Runs the callback each time the app comes to the foreground, and at once if it is there. */
export function useAppFocused(callback: () => void): void {
  const isActive = useSelector(selectIsActive);
  useEffect(() => {
    if (isActive) callback();
  }, [isActive, callback]);
}

/**
 * The permission's status, nothing before the phone has answered. People change it behind the app's back, in the phone's
 * settings, so it's read again whenever they return. It also follows what the app itself asks for.
 */
export function usePermissionStatusOf(type: PermissionType): PermissionStatus | undefined {
  const statuses = useRef<Partial<Record<PermissionType, PermissionStatus>>>({});
  const render = useRender();
  const read = useCallback(async () => {
    let status: PermissionStatus;
    try {
      status = await permissions.statusOf(type);
    } catch (error) {
      console.error('Cannot read the status of a permission', type, error);
      // Whoever waits for an answer can then at least ask the phone for the permission.
      status = statuses.current[type] ?? 'denied';
    }
    if (statuses.current[type] === status) return;
    statuses.current[type] = status;
    render();
  }, [type, render]);
  useAppFocused(read);
  useEffect(() => permissions.addOnPermissionRequestListener(read), [read]);
  return statuses.current[type];
}
