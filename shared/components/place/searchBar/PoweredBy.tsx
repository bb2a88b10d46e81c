/*
 * Draws a centred line naming the source of the suggested places, which depends on whether the app
 * has its own back end.
 */
import { StyleSheet, View } from 'react-native';
import { hasOwnBackEnd } from 'shared/core/runtime/environment';
import { KeyboardAvoidingView, Spacing, Text } from 'shared/uiKit';

/** Whose places these are: the licences want it said. Our own back end has others. */
const getSource = () => (hasOwnBackEnd() ? 'GeoNames' : 'Google');

export const PoweredBy = () => (
  <View style={styles.row}>
    <Text size="SMALL" color="FONT_MEDIUM_EMPHASIS">
      powered by
    </Text>
    <Text size="SMALL" weight="bold" color="FONT_MEDIUM_EMPHASIS">
      {getSource()}
    </Text>
  </View>
);

/**
 * For the end of the suggestions, where the keyboard may still be up.
 */
export const PoweredByWithContainer = () => (
  <KeyboardAvoidingView>
    <PoweredBy />
  </KeyboardAvoidingView>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center', gap: Spacing.S4, padding: Spacing.S8 },
});
