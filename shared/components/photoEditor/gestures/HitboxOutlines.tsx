/*
 * Fills the polygons of every registered hitbox in the colour of its priority, on a layer that
 * lets touches through. The captures are copied before being reversed, as reverse would reorder
 * the shared list itself; SVG paints later shapes on top, so the first capture ends up uppermost.
 */
import { StyleSheet, View } from 'react-native';
import { Polygon, Svg } from 'react-native-svg';
import { type Capture, HitboxPriority } from '../machinery';

/**
 * A hitbox that names no priority counts as medium and is orange.
 */
const colors = { [HitboxPriority.low]: 'green', [HitboxPriority.medium]: 'orange', [HitboxPriority.high]: 'red' };

/** Shows developers where a touch hits what. */
export const HitboxOutlines = ({ captures }: { captures: readonly Capture[] }) => (
  <View style={styles.layer} pointerEvents="none">
    <Svg width="100%" height="100%">
      {[...captures].reverse().flatMap(({ hitbox: { id, name, priority = HitboxPriority.medium, explain } }, place) =>
        explain().map((corners, part) => (
          <Polygon
            // biome-ignore lint/suspicious/noArrayIndexKey: they are drawn anew each time
            key={`${id} ${name} ${place} ${part}`}
            points={corners.map(({ x, y }) => `${x},${y}`).join(' ')}
            fill={colors[priority]}
            stroke={colors[priority]}
          />
        )),
      )}
    </Svg>
  </View>
);

const styles = StyleSheet.create({ layer: { ...StyleSheet.absoluteFill, opacity: 0.7 } });
