import { PortalHost } from 'shared/uiKit';

export const PHOTO_EDITOR_PORTAL_HOSTNAME = 'photoeditor';

/** Lies over the canvas: a tool shows here what somebody has to answer before anything else is drawn. */
export const PhotoEditorPortal = () => <PortalHost hostname={PHOTO_EDITOR_PORTAL_HOSTNAME} />;
