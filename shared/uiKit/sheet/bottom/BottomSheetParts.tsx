/*
 * Draws the pieces of a bottom sheet around whatever children they are given: a header row with
 * its close button, two kinds of body and a footer row. None of them holds state: props come in,
 * and a press on the button goes out through the header's `onClose`. One body scrolls and shares
 * its touches with the sheet's drag through `SheetScrollView`; the other is a plain view.
 */
import { StyleSheet, View } from 'react-native';
import { Icon } from '../../icons';
import { dimmedWhilePressed, Pressable } from '../../pressable';
import { Text } from '../../text';
import { IconSize, Spacing, styleObject } from '../../theme';
import type { SheetContentProps, SheetFooterProps, SheetHeaderProps } from '../types';
import { SheetScrollView } from './SheetScrollView';

type CloseButtonProps = { onPress?: () => void; withBackBehavior?: boolean };

/**
 * `onPress` is called without the press event, so a handler that takes options, such as a sheet's
 * `close`, doesn't get the event in their place.
 */
export const BottomSheetHeaderCloseButton = ({ onPress, withBackBehavior }: CloseButtonProps) => (
  <Pressable
    accessibilityLabel="close"
    hitSlop={Spacing.S12}
    style={dimmedWhilePressed(undefined)}
    onPress={() => onPress?.()}
  >
    <Icon name={withBackBehavior ? 'chevron-left' : 'x-close'} color="BLUE_ZELFOR" size="MEDIUM" />
  </Pressable>
);

/**
 * The empty counterweight is as wide as a medium icon, like the one in the button, so the title
 * between them stays centred.
 */
export const BottomSheetHeader = ({ children, onClose, withBackBehavior }: SheetHeaderProps) => (
  <View style={styleObject.borderBottom}>
    <View style={styles.header}>
      <BottomSheetHeaderCloseButton onPress={onClose} withBackBehavior={withBackBehavior} />
      <Text size="TITLE" weight="bold" numberOfLines={2} style={styles.title} accessibilityRole="header">
        {children}
      </Text>
      <View style={styles.counterweight} />
    </View>
  </View>
);

/**
 * Without growth it is only as high as its content, and it shrinks and scrolls once room runs
 * short. A button inside gets its tap even while the keyboard is up.
 */
export const BottomSheetContent = ({ children, height, noPadding }: SheetContentProps) => (
  <SheetScrollView
    style={{ height, flexGrow: 0, flexShrink: 1 }}
    contentContainerStyle={!noPadding && styles.sides}
    keyboardShouldPersistTaps="handled"
  >
    {children}
  </SheetScrollView>
);

/**
 * Fills the room left over instead, and leaves any scrolling to its children.
 */
export const BottomSheetGrowingContent = ({ children, height, noPadding }: SheetContentProps) => (
  <View style={[styles.growing, { height }, !noPadding && styles.sides]}>{children}</View>
);

export const BottomSheetFooter = ({ children }: SheetFooterProps) => <View style={styles.footer}>{children}</View>;

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: Spacing.S16,
    paddingVertical: Spacing.S12,
    gap: Spacing.S16,
  },
  title: { flex: 1, textAlign: 'center' },
  counterweight: { width: IconSize.MEDIUM },
  sides: { paddingHorizontal: Spacing.S16 },
  growing: { flexGrow: 1, flexShrink: 1 },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: Spacing.S16,
    gap: Spacing.S16,
  },
});
