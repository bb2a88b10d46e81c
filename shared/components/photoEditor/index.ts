export { getDrawingId } from './getDrawingId';
export { type PhotoEditorCallbacks, usePhotoEditor } from './usePhotoEditor';
