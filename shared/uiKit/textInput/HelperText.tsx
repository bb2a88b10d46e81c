import { StyleSheet, View } from 'react-native';
import { useFontScale } from '../phone/textScale';
import { Text } from '../text';
import { PixelSize, Spacing } from '../theme';
import { type FieldStatus, getFieldColors } from './fieldColors';

/** The line under a field that helps or says what is wrong. Without a text it keeps the room for one. */
export function HelperText({ status, children }: { status?: FieldStatus; children?: string }) {
  // Enlarged, the same words take more lines.
  const numberOfLines = Math.ceil(3 * useFontScale());
  return (
    <View style={styles.room} aria-live="polite">
      {children ? (
        <Text size="SMALL" color={getFieldColors(status).helper} numberOfLines={numberOfLines}>
          {children}
        </Text>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  room: { minHeight: PixelSize.S16, marginTop: Spacing.S4, marginLeft: Spacing.S4 },
});
