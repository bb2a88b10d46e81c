import { BaseMarker, getMarkerTintColor, type MarkerFlags } from 'shared/components/map/markers';
import { NonAccessibleText } from 'shared/uiKit';

type SimpleClusterProps = MarkerFlags & { markerCount: number };

/** How many there are, in the head of a pin. */
const SimpleClusterContent = ({ markerCount, ...flags }: SimpleClusterProps) => (
  <NonAccessibleText
    size="MEDIUM"
    weight="medium"
    color={getMarkerTintColor(flags, 'WHITE', 'FONT_LOW_EMPHASIS')}
    style={{ marginTop: 10 }}
  >
    {markerCount}
  </NonAccessibleText>
);

/** Several pins that would cover one another. */
export const SimpleCluster = ({ markerCount, isHovered }: SimpleClusterProps) => (
  <BaseMarker isHovered={isHovered}>
    <SimpleClusterContent markerCount={markerCount} isHovered={isHovered} />
  </BaseMarker>
);
