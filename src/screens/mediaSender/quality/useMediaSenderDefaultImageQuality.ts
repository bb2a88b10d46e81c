import type { UploadQuality } from 'shared/core/files/imageHelper';
import { useRouteService } from 'src/navigation';
import type { MediaSenderParams } from '../types';

/** HD where it was chosen before, and for records that ask for it. */
export function useMediaSenderDefaultImageQuality(): UploadQuality {
  const routeService = useRouteService<MediaSenderParams>();
  const context = routeService.getParam('context');
  const isAskedFor = context?.type === 'modularFolder' && context.isPhotoQualityHD;
  return isAskedFor || routeService.getParam('uploadQuality') === 'hd' ? 'hd' : 'standard';
}
