import { Children, isValidElement, type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, type ButtonProps, ColorStyle, Radius, Spacing } from 'shared/uiKit';

type CompactActionProps = ButtonProps & { text: string };

/** One line of a group. It brings the line that parts it from the one above. */
export const CompactAction = ({ text, accessibilityLabel = text, ...button }: CompactActionProps) => (
  <View>
    <View style={styles.divider} />
    <Button
      variant="QUATERNARY"
      size="SMALL"
      alignContent="left"
      text={text}
      accessibilityLabel={accessibilityLabel}
      {...button}
    />
  </View>
);

/**
 * Actions that take one tap. Each of them decides by itself whether it shows, so nobody here knows the first one: its
 * divider lies outside the group, where it's cut off.
 */
export function CompactActionGroup({ children }: { children?: ReactNode }) {
  const actions = Children.toArray(children).filter(isValidElement);
  if (actions.length === 0) return null;
  return (
    <View style={styles.group}>
      <View style={styles.actions}>{actions}</View>
    </View>
  );
}

/** Tells a group of sections that it has something to show. */
export function useDisplayed(isShown: boolean, setDisplayed: () => void): void {
  useEffect(() => {
    if (isShown) setDisplayed();
  }, [isShown, setDisplayed]);
}

const styles = StyleSheet.create({
  group: {
    marginHorizontal: Spacing.S4,
    borderRadius: Radius.SMALL,
    backgroundColor: ColorStyle.BACKGROUND_LIGHT,
    overflow: 'hidden',
  },
  actions: { marginTop: -(StyleSheet.hairlineWidth + 2 * Spacing.S4) },
  divider: {
    height: StyleSheet.hairlineWidth,
    marginVertical: Spacing.S4,
    marginLeft: Spacing.S24,
    backgroundColor: ColorStyle.SEPARATOR,
  },
});
