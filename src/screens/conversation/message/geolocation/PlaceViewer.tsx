/*
 * Shows a given place in a panel that slides up, with the caller holding the open state.
 */
import { useTranslation } from 'react-i18next';
import { type PlaceContext, PlaceSelection } from 'shared/components/place';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { SlidePanel } from 'shared/uiKit';

/**
 * onClose has to turn isVisible off, since the panel keeps no state of its own here. Both the
 * panel and the close icon of its content call it.
 */
type PlaceViewerProps = { geolocation: Geolocation; context: PlaceContext; isVisible: boolean; onClose: () => void };

/** The place on a map, and the way there. */
export function PlaceViewer({ geolocation, context, isVisible, onClose }: PlaceViewerProps) {
  const { t } = useTranslation();
  return (
    <SlidePanel name="PlaceSelection" direction="up" open={isVisible} onClose={onClose}>
      <PlaceSelection
        defaultValue={geolocation}
        context={context}
        title={t('viewLocationPanelTitle')}
        closeIcon="x-close"
        onClose={onClose}
      />
    </SlidePanel>
  );
}
