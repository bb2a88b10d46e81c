/*
 * Draws a card with a gradient behind its content, for news in the conversation. With onPress the
 * card is a button and ends in a line with an arrow; without it, the card is disabled, has no
 * button role and shows no arrow. The gradient is an SVG laid behind the children and clipped by
 * the holder.
 */
import { type ReactNode, useId } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { Icon, Pressable, Radius, Spacing, Text } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

/** The colours of what the workspace itself tells. */
function GradientLogHolder({ children }: { children: ReactNode }) {
  // The fill refers to the gradient by id, and ids count for the whole page in a browser, so each
  // card needs its own. What useId returns may hold characters such as colons, which don't belong
  // in url(#...), so they are stripped.
  const id = `log-${useId().replace(/\W/g, '')}`;
  return (
    <View style={styles.holder}>
      {/* Browsers draw it in whole pixels: one more than there is room for leaves no corner cut off. */}
      <Svg width="101%" height="100%" style={StyleSheet.absoluteFill} aria-hidden>
        <Defs>
          <LinearGradient id={id} x1="0" y1="0" x2="1" y2="0">
            <Stop offset="0" stopColor="#4761D6" />
            <Stop offset="1" stopColor="#EA536E" />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
      {children}
    </View>
  );
}

/**
 * Drawn inside the card's own Pressable, so it needs no press handler.
 */
function OpenWithArrow() {
  const { t } = useTranslation();
  return (
    <View style={styles.open}>
      <Text size="MEDIUM" weight="bold" color="WHITE">
        {t('displayModularFolder')}
      </Text>
      <Icon name="chevron-right" size="MINI" color="WHITE" />
    </View>
  );
}

type LogCardProps = {
  /**
   * Used just when there is an onPress; otherwise the content speaks for itself.
   */
  accessibilityLabel: string;
  /** Absent where the card leads nowhere. */
  onPress?: () => void;
  children: ReactNode;
};

/** Something that happened to a record, and the way there. */
export const LogCard = ({ accessibilityLabel, onPress, children }: LogCardProps) => (
  <Pressable
    accessibilityLabel={onPress && accessibilityLabel}
    accessibilityRole={onPress ? 'button' : 'none'}
    disabled={!onPress}
    style={dimmedWhilePressed(styles.card)}
    onPress={() => onPress?.()}
  >
    <GradientLogHolder>
      {children}
      {onPress && <OpenWithArrow />}
    </GradientLogHolder>
  </Pressable>
);

/**
 * The hidden overflow matters: it rounds the gradient's corners and cuts off the extra percent of
 * its width.
 */
const styles = StyleSheet.create({
  card: { maxWidth: '100%' },
  holder: {
    alignItems: 'center',
    paddingHorizontal: Spacing.S16,
    paddingVertical: Spacing.S12,
    borderRadius: Radius.LARGE,
    overflow: 'hidden',
  },
  open: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', marginTop: Spacing.S4 },
});
