/*
 * Draws the user's position as a blue disc with a white rim, which takes no touches itself.
 */
import { StyleSheet, View } from 'react-native';

/** Where the person stands. */
export const PositionDot = () => <View pointerEvents="none" style={styles.dot} />;

const styles = StyleSheet.create({
  dot: {
    width: 18,
    height: 18,
    borderRadius: 9,
    borderWidth: 3,
    borderColor: '#fff',
    backgroundColor: '#2546CF',
    boxShadow: '0 1px 4px #0005',
  },
});
