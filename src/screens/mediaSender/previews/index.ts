export { AddMoreMedia } from './AddMoreMedia';
export { MediaPreview, MediaPreviewContent } from './MediaPreview';
export { MediaPreviews, type MediaPreviewsHandle, ScrollableMediaPreviews, StaticMediaPreviews } from './MediaPreviews';
