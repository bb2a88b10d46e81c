/*
 * Draws an emoji in the middle of a round white badge that never shrinks in a narrow row and that
 * screen readers pass over.
 */
import { StyleSheet, View } from 'react-native';
import { Color, PixelSize, Radius, Text } from 'shared/uiKit';

export const AssignationEmoji = ({ emoji }: { emoji: string }) => (
  <View style={styles.badge} aria-hidden>
    <Text>{emoji}</Text>
  </View>
);

const styles = StyleSheet.create({
  badge: {
    width: PixelSize.S32,
    height: PixelSize.S32,
    flexShrink: 0,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.MAXIMUM,
    backgroundColor: Color.WHITE,
  },
});
