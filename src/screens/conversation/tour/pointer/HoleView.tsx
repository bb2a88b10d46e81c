import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { Pressable } from 'shared/uiKit';
import { getHoleRect, type Hole, isHoleOutOfBounds } from './hole';

/** Larger than any screen, whatever way it's held. */
const everything = 'M0 0H9999V9999H0Z';

function outline({ left, top, width, height, borderRadius: r }: ReturnType<typeof getHoleRect>): string {
  const corner = (x: number, y: number) => `a${r} ${r} 0 0 1 ${x} ${y}`;
  const [across, down] = [width - 2 * r, height - 2 * r];
  return `M${left + r} ${top}h${across}${corner(r, r)}v${down}${corner(-r, r)}h${-across}${corner(-r, -r)}v${-down}${corner(r, -r)}Z`;
}

type HoleViewProps = {
  hole: Hole | undefined;
  backgroundColor: string;
  /** Absent where nothing is pointed at. */
  onPressHole: (() => void) | undefined;
};

/**
 * Covers everything but the hole. What lies in there is seen but not operated: a press on it goes to the owner, and so does
 * any press where there is no hole that could be hit.
 */
export function HoleView({ hole, backgroundColor, onPressHole }: HoleViewProps) {
  const { t } = useTranslation();
  const [size, setSize] = useState({ width: 0, height: 0 });
  const rect = hole && getHoleRect(hole);
  const isWithinReach = hole !== undefined && !isHoleOutOfBounds(hole, size);
  return (
    <View style={StyleSheet.absoluteFill} onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}>
      <Svg width="100%" height="100%" aria-hidden>
        <Path d={everything + (rect ? outline(rect) : '')} fill={backgroundColor} fillRule="evenodd" />
      </Svg>
      {onPressHole && (
        <Pressable
          accessibilityLabel={t('next')}
          style={[styles.target, isWithinReach ? rect : StyleSheet.absoluteFill]}
          onPress={onPressHole}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ target: { position: 'absolute' } });
