/*
 * Gathers what the rest of the app uses of the galleries, and ties the route DocumentGallery to
 * its screen and the parameters it takes.
 */
import type { ScreenRecords } from 'src/navigation';
import { type DocumentGalleryParams, DocumentGalleryScreen } from './DocumentGalleryScreen';

export { PhotoTabScreen } from './PhotoTabScreen';
export { PromotePhotoGallery } from './PromotePhotoGallery';
export { useClearSelectionOnLeaving } from './useClearSelectionOnLeaving';

export type GalleryRoutes = { DocumentGallery: DocumentGalleryParams };

export const galleryScreens: ScreenRecords<GalleryRoutes> = { DocumentGallery: DocumentGalleryScreen };
