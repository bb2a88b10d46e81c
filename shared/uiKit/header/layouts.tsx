/*
 * Lays out a header as a row of a left side, an optional middle and a right side.
 * ComplexHeaderLayout lets each side report the width of its content, keeps both widths in state
 * and hands them back as minimum widths, so its layout settles in a later drawing.
 * SimpleHeaderLayout has no middle and measures nothing. Both keep an empty side in the row unless
 * headerOverflow is set.
 */
import { type ReactNode, useState } from 'react';
import { type LayoutChangeEvent, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from '../text';
import { Spacing } from '../theme';

type HeaderSides = {
  headerLeft?: ReactNode;
  headerRight?: ReactNode;
  /** An absent side takes no room at all. */
  headerOverflow?: boolean;
};

export type ComplexHeaderLayoutProps = HeaderSides & {
  /** Keeps the middle centred on the screen. */
  centerHeader?: boolean;
  /**
   * Drawn only while headerTitle is absent or empty.
   */
  header?: ReactNode;
  headerTitle?: string;
};

type SideProps = {
  isRight?: boolean;
  isSpaced: boolean;
  style?: StyleProp<ViewStyle>;
  /** Told what the side itself needs: it may be as wide as the other one. */
  onWidth?: (width: number) => void;
  children?: ReactNode;
};

/**
 * The width is taken from the inner row, which is as wide as its content and padding. The outer
 * view may have grown beyond that: measured there, the grown width would come back as the minimum,
 * and the side could not get narrower again.
 */
const Side = ({ isRight = false, isSpaced, style, onWidth, children }: SideProps) => (
  <View style={[styles.side, isRight && styles.rightSide, style]}>
    <View
      style={[styles.row, isSpaced && (isRight ? styles.rightSpace : styles.leftSpace)]}
      onLayout={({ nativeEvent }: LayoutChangeEvent) => onWidth?.(nativeEvent.layout.width)}
    >
      {children}
    </View>
  </View>
);

/**
 * With 360 to share and a title 200 wide, each centred side gets 80. If the right one needs 100,
 * its minimum leaves 60 to the left one, and the title moves 20 to the left. Without centerHeader
 * the sides keep their own widths and the middle takes the rest.
 */
export function ComplexHeaderLayout(props: ComplexHeaderLayoutProps) {
  const { headerLeft, headerRight, headerOverflow = false, centerHeader = true, header, headerTitle } = props;
  const [leftWidth, setLeftWidth] = useState(0);
  const [rightWidth, setRightWidth] = useState(0);
  // Both sides are as wide as each other: that is what keeps a title in the middle. One that would be cut there leaves it.
  const getSideStyle = (ownWidth: number): ViewStyle =>
    centerHeader ? { flexGrow: 1, flexBasis: 0, minWidth: ownWidth } : {};
  return (
    <View style={styles.layout}>
      {(headerLeft || !headerOverflow) && (
        <Side isSpaced={Boolean(headerLeft) || centerHeader} style={getSideStyle(leftWidth)} onWidth={setLeftWidth}>
          {headerLeft}
        </Side>
      )}
      <View style={[styles.middle, centerHeader && styles.centred]}>
        {headerTitle ? (
          <Text weight="medium" size="TITLE" numberOfLines={2} style={styles.title} accessibilityRole="header">
            {headerTitle}
          </Text>
        ) : (
          header
        )}
      </View>
      {(headerRight || !headerOverflow) && (
        <Side
          isRight
          isSpaced={Boolean(headerRight) || centerHeader}
          style={getSideStyle(rightWidth)}
          onWidth={setRightWidth}
        >
          {headerRight}
        </Side>
      )}
    </View>
  );
}

/**
 * The empty side matters here: space-between would put a right side that is alone in the row at
 * its start.
 */
export const SimpleHeaderLayout = ({ headerLeft, headerRight, headerOverflow = false }: HeaderSides) => (
  <View style={[styles.layout, styles.apart]}>
    {(headerLeft || !headerOverflow) && <Side isSpaced={Boolean(headerLeft)}>{headerLeft}</Side>}
    {(headerRight || !headerOverflow) && (
      <Side isRight isSpaced={Boolean(headerRight)}>
        {headerRight}
      </Side>
    )}
  </View>
);

const styles = StyleSheet.create({
  layout: { flexDirection: 'row', alignItems: 'center', width: '100%', paddingHorizontal: Spacing.S16 },
  apart: { justifyContent: 'space-between' },
  side: { flexDirection: 'row', flexShrink: 0 },
  rightSide: { justifyContent: 'flex-end' },
  row: { flexDirection: 'row', alignItems: 'center' },
  leftSpace: { paddingRight: Spacing.S16 },
  rightSpace: { paddingLeft: Spacing.S16 },
  middle: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  centred: { flexGrow: 0, flexBasis: 'auto', justifyContent: 'center' },
  title: { textAlign: 'center', flexShrink: 1 },
});
