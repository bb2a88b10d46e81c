import type { PermissionStatus, PermissionType } from 'shared/core/runtime/permissions';
import { createMeshContext, useMeshContext } from 'shared/uiKit/hooks';
import type { PermissionRequest } from './permissionQueue';

type PermissionRequester = {
  request(type: PermissionType, trackingFrom: string): Promise<PermissionStatus>;
  /** The request being served. */
  currentPermissionRequest: PermissionRequest | undefined;
  clearCurrentPermissionRequest(): void;
};

export const PermissionRequesterContext = createMeshContext<PermissionRequester>();

/** Gives the function that explains a permission, asks for it and resolves with the outcome. */
export const usePermissionRequester = (): PermissionRequester['request'] =>
  useMeshContext(PermissionRequesterContext, ({ request }) => request);
