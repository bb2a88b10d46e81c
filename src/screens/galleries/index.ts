import type { ScreenRecords } from 'src/navigation';
import { type DocumentGalleryParams, DocumentGalleryScreen } from './DocumentGalleryScreen';

export { DocumentSection } from './DocumentSection';
export { PhotoTabScreen } from './PhotoTabScreen';
export { PromotePhotoGallery } from './PromotePhotoGallery';

export type GalleryRoutes = { DocumentGallery: DocumentGalleryParams };

export const galleryScreens: ScreenRecords<GalleryRoutes> = { DocumentGallery: DocumentGalleryScreen };
