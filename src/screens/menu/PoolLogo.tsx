/*
 * Draws a square tile for a workspace in the colour that the store gives for its id. A shared
 * workspace shows a handshake icon, any other the initials of its name, and a dot can sit over the
 * top right corner. The variant picks one set of sizes, from which the tile, its content and the
 * dot take their measures.
 */
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { selectPoolAndColor } from 'shared/core/modules/pool';
import { Color, Icon, opacify, Radius, Text } from 'shared/uiKit';
import { buildPoolAcronym } from './buildPoolAcronym';

/**
 * line is the line height that goes with font. The initials ignore the system's font scale, as the
 * tile around them has a fixed size.
 */
const sizes = {
  large: { tile: 32, font: 16, line: 20, icon: 24, dot: 13 },
  small: { tile: 24, font: 12, line: 15, icon: 18, dot: 11 },
} as const;

/** How far the dot stands out beyond the tile. */
const DOT_OVERHANG = 4;
const guestColor = opacify(Color.ORANGE_BASIC, 0.15);

type PoolLogoProps = {
  poolId: string;
  /** Shows that somebody else shares the workspace with the user. */
  withExternalVariant: boolean;
  showNotificationDot: boolean;
  /**
   * Takes the keys of sizes, so a new entry there is at once a valid variant.
   */
  variant?: keyof typeof sizes;
  id?: string;
};

/** The tile that stands for a workspace. */
export function PoolLogo({ poolId, withExternalVariant, showNotificationDot, variant = 'large', id }: PoolLogoProps) {
  // A missing pool leaves the tile without initials; its size stays the same.
  const { pool, color } = useSelector(selectPoolAndColor(poolId));
  const { tile, font, line, icon, dot } = sizes[variant];
  return (
    <View nativeID={id} style={[styles.tile, { width: tile, height: tile, backgroundColor: color }]}>
      {withExternalVariant ? (
        <Icon name="shake-hands" size={icon} color={guestColor} />
      ) : (
        <Text weight="medium" color="WHITE" size={font} allowFontScaling={false} style={{ lineHeight: line }}>
          {buildPoolAcronym(pool?.name ?? '')}
        </Text>
      )}
      {showNotificationDot && <View style={[styles.dot, { width: dot, height: dot, borderRadius: dot / 2 }]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  tile: { borderRadius: Radius.SMALL, alignItems: 'center', justifyContent: 'center' },
  dot: {
    position: 'absolute',
    top: -DOT_OVERHANG,
    right: -DOT_OVERHANG,
    backgroundColor: Color.RED_TOMATO,
    borderColor: Color.WHITE,
    borderWidth: 2,
  },
});
