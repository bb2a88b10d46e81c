/*
 * Puts one photo or film on the map as a pin with a camera or play icon. Marker takes care of
 * place, selection and press, and passes its flags to what is drawn inside.
 */
import { useTranslation } from 'react-i18next';
import { Color, ColorStyle } from 'shared/uiKit';
import type { GeolocatedElement, RecordMedia } from '../view/types';
import { BaseMarker, SimpleMarkerContent } from './baseMarker';
import { Marker } from './Marker';

/**
 * Serves the base and the hover state alike, so the pin changes colour on selection and not on
 * touch.
 */
const dark = { bodyColor: Color.BLACK, strokeColor: Color.BLACK };
/**
 * The outline takes the fill's colour here, in place of the default white.
 */
const highlighted = { bodyColor: ColorStyle.ACTION_CTA, strokeColor: ColorStyle.ACTION_CTA };

type SimpleMediaMarkerProps = {
  attachment: GeolocatedElement<RecordMedia>;
  /** Gets the place of the photo or film among all those of its record. */
  onMarkerAction: (originalIndex: number) => void;
};

/** A photo or film of a record. */
export function SimpleMediaMarker({ attachment, onMarkerAction }: SimpleMediaMarkerProps) {
  const { t } = useTranslation();
  const { id, geolocation, ref } = attachment;
  // With forceMarkerActionAndroid one press both selects the marker and calls onMarkerAction.
  return (
    <Marker
      id={id}
      coordinates={geolocation.coords}
      accessibilityLabel={t('openMedia')}
      testID="ide2e-modularFolderPicture-marker"
      forceMarkerActionAndroid
      onMarkerAction={() => onMarkerAction(ref.originalIndex)}
      renderContent={(flags) => (
        <BaseMarker {...flags} baseMarkerColors={dark} hoverMarkerColors={dark} selectMarkerColors={highlighted}>
          <SimpleMarkerContent {...flags} icon={ref.type === 'video' ? 'play' : 'camera-01'} defaultColor="WHITE" />
        </BaseMarker>
      )}
    />
  );
}
