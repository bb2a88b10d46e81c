/*
 * Shows a label above a value in a box that takes no input. A missing or empty value is drawn as a
 * space, so the line doesn't collapse. `accessible` makes the box a single element for screen
 * readers.
 */
import { StyleSheet, View } from 'react-native';
import { Preloader } from '../preloader';
import { Text } from '../text';
import { ColorStyle, Radius, Spacing } from '../theme';

/**
 * `loading` wins over `value`: one that is already there stays hidden behind the spinner until
 * loading ends.
 */
type FakeTextInputWithLabelProps = { label: string; value?: string; loading?: boolean };

/** Looks like a field, for what can't be changed here. */
export const FakeTextInputWithLabel = ({ label, value, loading = false }: FakeTextInputWithLabelProps) => (
  <View style={styles.box} accessible>
    <Text size="SMALL" color="FONT_MEDIUM_EMPHASIS">
      {label}
    </Text>
    <View>
      <Text color="FONT_MEDIUM_EMPHASIS">{(!loading && value) || ' '}</Text>
      {loading && (
        <View style={styles.spinner}>
          <Preloader size="small" color="FONT_LOW_EMPHASIS" />
        </View>
      )}
    </View>
  </View>
);

const styles = StyleSheet.create({
  box: {
    gap: Spacing.S4,
    paddingVertical: Spacing.S8,
    paddingHorizontal: Spacing.S16,
    borderRadius: Radius.SMALL,
    backgroundColor: ColorStyle.BACKGROUND_STANDARD,
  },
  // Over the line that it stands for, which keeps the height.
  spinner: { position: 'absolute', top: 0, bottom: 0, left: 0, justifyContent: 'center' },
});
