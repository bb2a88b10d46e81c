export { type PhotoEditorCallbacks, usePhotoEditor } from './usePhotoEditor';
