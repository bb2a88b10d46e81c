import { useSelector } from 'react-redux';
import { selectIsLoading } from 'shared/core/modules/loader';
import { getShareMediaLoadingId } from 'shared/core/modules/media';
import { Preloader } from 'shared/uiKit';

/** The phone's own sheet opens only when all files are there. Until then this shows that something happens. */
export function SharingPreloader({ roomId }: { roomId: string }) {
  const isSharing = useSelector(selectIsLoading(getShareMediaLoadingId(roomId)));
  return isSharing && <Preloader absoluteFill transparent />;
}
