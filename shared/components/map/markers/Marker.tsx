import { MarkerView } from 'platform/mapView';
import { type ReactElement, useContext, useEffect, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { geolocationContextSelect, selectGeolocationIsSelected } from 'shared/core/modules/room';
import type { Coordinates } from 'shared/core/runtime/helpers';
import { Pressable } from 'shared/uiKit';
import { MapHandleContext } from '../view/mapHandleContext';
import type { MarkerFlags } from './types';

const PAN_MS = 300;

type MarkerProps = {
  /** Unlike those of the map's other markers. */
  id: string;
  coordinates: Coordinates;
  /** What is there, for whoever can't see the map. */
  accessibilityLabel: string;
  testID: string;
  onMarkerAction?: () => void;
  /** Its lower edge has its middle on the coordinates. */
  renderContent: (flags: Required<MarkerFlags>) => ReactElement;
  /** It stays as it is when it's pressed. */
  preventSelection?: boolean;
  /** A press does what the marker is for. By itself it selects the marker, whose card then does that. */
  forceMarkerActionAndroid?: boolean;
};

/** Places a marker's view on the map. One marker of the map is selected at a time. */
export function Marker({
  id,
  coordinates,
  accessibilityLabel,
  testID,
  onMarkerAction,
  renderContent,
  preventSelection = false,
  forceMarkerActionAndroid = false,
}: MarkerProps) {
  const dispatch = useDispatch();
  const map = useContext(MapHandleContext);
  const isSelected = useSelector(selectGeolocationIsSelected(id)) && !preventSelection;
  const [isPressed, setPressed] = useState(false);
  // A marker that has disappeared in a cluster comes out of it as it was at first.
  useEffect(() => {
    if (isSelected) return () => void dispatch(geolocationContextSelect({ id, selected: false }));
  }, [dispatch, id, isSelected]);
  // One button can't hold another: that is what the card of a selected marker is.
  const hasCard = isSelected && !forceMarkerActionAndroid;

  const press = () => {
    const isActing = forceMarkerActionAndroid || preventSelection;
    if (!preventSelection) dispatch(geolocationContextSelect({ id, selected: isActing || !isSelected }));
    if (isActing) onMarkerAction?.();
    // The card is nearly as wide as the screen.
    else if (!isSelected) map.current?.panTo(coordinates, PAN_MS);
  };
  return (
    <MarkerView coordinates={coordinates} zIndex={isSelected ? 1 : 0}>
      <Pressable
        accessible={!hasCard}
        accessibilityRole={hasCard ? 'none' : 'button'}
        accessibilityLabel={hasCard ? undefined : accessibilityLabel}
        testID={testID}
        onPress={press}
        onPressIn={() => setPressed(true)}
        onPressOut={() => setPressed(false)}
      >
        {renderContent({ isHovered: isPressed, isSelected })}
      </Pressable>
    </MarkerView>
  );
}
