import { StyleSheet, View } from 'react-native';
import { Text } from '../text';
import { PixelSize, Spacing } from '../theme';
import { type FieldStatus, getFieldColors } from './fieldColors';

/** The line under a field that helps or says what is wrong. Without a text it keeps the room for one. */
export const HelperText = ({ status, children }: { status?: FieldStatus; children?: string }) => (
  <View style={styles.room} aria-live="polite">
    {children ? (
      <Text size="SMALL" color={getFieldColors(status).helper} numberOfLines={3}>
        {children}
      </Text>
    ) : null}
  </View>
);

const styles = StyleSheet.create({
  room: { minHeight: PixelSize.S16, marginTop: Spacing.S4, marginLeft: Spacing.S4 },
});
