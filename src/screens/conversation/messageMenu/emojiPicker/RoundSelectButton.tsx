/*
 * Draws a round button whose look follows two states: `selected`, which the parent decides, and
 * pressed, which `Pressable` reports.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { ColorStyle, PixelSize, Pressable } from 'shared/uiKit';

type RoundSelectButtonProps = {
  accessibilityLabel: string;
  selected: boolean;
  onPress: () => void;
  /** Names the button for automated tests. */
  nativeId?: string;
  children: ReactNode;
};

/**
 * `selected` and `nativeId` are taken out of the props because they go on under other names; the
 * label and `onPress` are spread as they are. Later styles win, so the selected background
 * replaces the standard one.
 */
export const RoundSelectButton = ({ selected, nativeId, children, ...props }: RoundSelectButtonProps) => (
  <Pressable
    {...props}
    id={nativeId}
    aria-selected={selected}
    style={({ pressed }) => [styles.button, selected && styles.selected, pressed && styles.pressed]}
  >
    {children}
  </Pressable>
);

const styles = StyleSheet.create({
  button: {
    width: PixelSize.S48,
    height: PixelSize.S48,
    borderRadius: PixelSize.S48 / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  selected: { backgroundColor: ColorStyle.ACTION_SELECTED, borderWidth: 2, borderColor: ColorStyle.ACTION_CTA },
  pressed: { opacity: 0.75 },
});
