export { PermissionRequester } from './PermissionRequester';
export { PermissionRequesterContent } from './PermissionRequesterContent';
export { usePermissionRequester } from './PermissionRequesterContext';
export { PermissionRequesterContextProvider } from './PermissionRequesterContextProvider';
export { PermissionRequesterFooter } from './PermissionRequesterFooter';
export { useEnsurePermission } from './useEnsurePermission';
export { useAppFocused, usePermissionStatusOf } from './usePermissionStatusOf';
export { withPermissionRequester } from './withPermissionRequester';
