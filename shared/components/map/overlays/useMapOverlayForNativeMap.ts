import { useSelector } from 'react-redux';
import { MapOverlaySelectors } from 'shared/core/modules/mapOverlay';
import { selectCurrentPoolId } from 'shared/core/modules/pool';

/** The addresses of the files that the pool's maps draw, with a comma between them. */
export function useMapOverlayForNativeMap(): string | undefined {
  const overlays = useSelector(MapOverlaySelectors.selectEnabledMapOverlays(useSelector(selectCurrentPoolId)));
  return overlays.map(({ file }) => file.downloadUrl).join(',') || undefined;
}
