import { type ReactNode, useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type ImageStyle, type StyleProp, StyleSheet, View } from 'react-native';
import { useLatest, useNetworkReturn } from '../hooks';
import { Icon } from '../icons';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { alphaHex, Color, PixelSize, Radius } from '../theme';

/** In anything smaller a finger could hit little else than the button. */
const minimumSideForButton = 80;

/** Doubles with every failure: what is gone for good isn't asked for all day. */
const FIRST_PAUSE_MS = 5000;

type FailedImageProps = {
  /** How often it has failed by now. */
  failures: number;
  onRetry: () => void;
  style?: StyleProp<ImageStyle>;
  /** A smaller copy, if there is one. */
  children?: ReactNode;
};

/** Stands in for a picture that didn't load. It's tried again by a tap, once the network is back, and after a while. */
export function FailedImage({ failures, onRetry, style, children }: FailedImageProps) {
  const { t } = useTranslation();
  const [shorterSide, setShorterSide] = useState<number>();
  const latest = useLatest(onRetry);
  useEffect(() => {
    const timer = setTimeout(() => latest.current(), FIRST_PAUSE_MS * 2 ** (failures - 1));
    return () => clearTimeout(timer);
  }, [failures, latest]);
  useNetworkReturn(onRetry);
  return (
    <View
      style={[styles.box, !children && styles.empty, style]}
      onLayout={({ nativeEvent: { layout } }) => setShorterSide(Math.min(layout.width, layout.height))}
    >
      {children}
      {shorterSide !== undefined && shorterSide < minimumSideForButton && !children && (
        <Icon name="image-01" size={Math.min(shorterSide / 2, 24)} color="FONT_LOW_EMPHASIS" />
      )}
      {shorterSide !== undefined && shorterSide >= minimumSideForButton && (
        <Pressable
          accessibilityLabel={t('retrySending')}
          hitSlop={4}
          onPress={onRetry}
          style={dimmedWhilePressed([styles.button, Boolean(children) && styles.overPicture])}
        >
          <Icon name="refresh-cw-01" size="SMALL" color={children ? 'WHITE' : 'FONT_LOW_EMPHASIS'} />
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  // Pale on white, and no bright spot on the black of a full-screen picture.
  empty: { backgroundColor: alphaHex(Color.GREY_TAUPE, 0.16) },
  button: {
    width: PixelSize.S40,
    height: PixelSize.S40,
    borderRadius: Radius.MAXIMUM,
    alignItems: 'center',
    justifyContent: 'center',
  },
  overPicture: { backgroundColor: alphaHex(Color.BLACK, 0.45) },
});
