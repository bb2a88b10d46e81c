export {
  AbsoluteFillPortal,
  DEFAULT_PORTAL_HOSTNAME,
  Portal,
  PortalHost,
  PortalManagementContext,
  type PortalProps,
  PortalProvider,
  withPortal,
} from './portals';
export { usePortalKey } from './usePortalKey';
