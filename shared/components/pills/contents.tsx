/*
 * Lays out what a pill shows, in two ways. CompactTextPillContent hands a string to a small Pill,
 * while WithIconContent puts an icon beside freely chosen children, and TextPillContent fills that
 * same layout with one small text.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type ColorValue, Icon, type IconProps, Spacing, Text } from 'shared/uiKit';
import { Pill } from './Pill';

type ContentProps = { children: ReactNode; iconName?: IconProps['name']; iconColor?: ColorValue };

/**
 * Narrows children to a string, because they become the content of a Pill.
 */
type CompactTextPillContentProps = ContentProps & { children: string; textColor?: ColorValue };

export const CompactTextPillContent = ({ children, iconName, ...colors }: CompactTextPillContentProps) => (
  <Pill size="small" content={children} icon={iconName} {...colors} />
);

type WithIconContentProps = ContentProps & {
  /** Says what the icon stands for. */
  tooltipTitle?: string;
};

/**
 * The title is not drawn: it labels the icon for screen readers. Without an iconName there is no
 * icon and so no label either.
 */
export const WithIconContent = ({ children, iconName, iconColor, tooltipTitle = '' }: WithIconContentProps) => (
  <View style={styles.row}>
    {iconName && (
      <View accessible={tooltipTitle !== ''} accessibilityLabel={tooltipTitle} style={styles.icon}>
        <Icon name={iconName} size="MINI" color={iconColor} />
      </View>
    )}
    <View style={styles.content}>{children}</View>
  </View>
);

export const TextPillContent = ({
  children,
  numberOfLines,
  ...props
}: WithIconContentProps & { numberOfLines?: number }) => (
  <WithIconContent {...props}>
    <Text size="SMALL" numberOfLines={numberOfLines} style={styles.text}>
      {children}
    </Text>
  </WithIconContent>
);

/**
 * The icon stays at the top when the content beside it wraps, and the content shrinks to the width
 * that is left.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  icon: { alignSelf: 'flex-start', marginRight: Spacing.S4 },
  content: { flexShrink: 1, justifyContent: 'center' },
  text: { lineHeight: 12 },
});
