import { type DimensionValue, View } from 'react-native';
import { MapPin } from 'shared/assets/images/MapPin';
import { Color } from 'shared/uiKit';

export const CENTER_HEADER_HEIGHT = 50;

type CenterMarkerProps = {
  width?: number;
  height?: number;
  /** By which part of its height it's raised: as it is, a pin that is centred on a place points at it. */
  bottom?: DimensionValue;
  color?: 'BLUE' | 'GREY';
};

const colors = { BLUE: Color.BLUE_SAVOY, GREY: Color.GREY_TAUPE };

export const CenterMarker = ({
  height = CENTER_HEADER_HEIGHT,
  width = height,
  bottom = '46.5%',
  color = 'BLUE',
}: CenterMarkerProps) => (
  <View style={{ width, height }}>
    <View style={{ width, height, bottom }}>
      <MapPin color={colors[color]} width="100%" height="100%" />
    </View>
  </View>
);
