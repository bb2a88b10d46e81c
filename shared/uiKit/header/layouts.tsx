import { type ReactNode, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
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
  header?: ReactNode;
  headerTitle?: string;
};

export function ComplexHeaderLayout(props: ComplexHeaderLayoutProps) {
  const { headerLeft, headerRight, headerOverflow = false, centerHeader = true, header, headerTitle } = props;
  const [leftWidth, setLeftWidth] = useState(0);
  const [rightWidth, setRightWidth] = useState(0);
  const measureWith = (set: (width: number) => void) => (event: LayoutChangeEvent) =>
    set(event.nativeEvent.layout.width);
  // Both sides as wide as the wider one: that is what keeps the middle in the middle.
  const minWidth = centerHeader ? Math.max(leftWidth, rightWidth) : undefined;
  return (
    <View style={styles.layout}>
      {(headerLeft || !headerOverflow) && (
        <View
          style={[styles.left, { minWidth }, (Boolean(headerLeft) || centerHeader) && styles.leftSpace]}
          onLayout={measureWith(setLeftWidth)}
        >
          {headerLeft}
        </View>
      )}
      <View style={[styles.middle, centerHeader && styles.centred]}>
        {headerTitle ? (
          <Text weight="medium" size="TITLE" numberOfLines={1} style={styles.title} accessibilityRole="header">
            {headerTitle}
          </Text>
        ) : (
          header
        )}
      </View>
      {(headerRight || !headerOverflow) && (
        <View
          style={[styles.right, { minWidth }, (Boolean(headerRight) || centerHeader) && styles.rightSpace]}
          onLayout={measureWith(setRightWidth)}
        >
          {headerRight}
        </View>
      )}
    </View>
  );
}

export const SimpleHeaderLayout = ({ headerLeft, headerRight, headerOverflow = false }: HeaderSides) => (
  <View style={[styles.layout, styles.apart]}>
    {(headerLeft || !headerOverflow) && (
      <View style={[styles.left, Boolean(headerLeft) && styles.leftSpace]}>{headerLeft}</View>
    )}
    {(headerRight || !headerOverflow) && (
      <View style={[styles.right, Boolean(headerRight) && styles.rightSpace]}>{headerRight}</View>
    )}
  </View>
);

const side = { flexDirection: 'row', alignItems: 'center', flexShrink: 0 } as const;
const styles = StyleSheet.create({
  layout: { flexDirection: 'row', alignItems: 'center', width: '100%', paddingHorizontal: Spacing.S16 },
  apart: { justifyContent: 'space-between' },
  left: { ...side, justifyContent: 'flex-start' },
  leftSpace: { paddingRight: Spacing.S16 },
  right: { ...side, justifyContent: 'flex-end' },
  rightSpace: { paddingLeft: Spacing.S16 },
  middle: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  centred: { justifyContent: 'center' },
  title: { textAlign: 'center', flexShrink: 1 },
});
