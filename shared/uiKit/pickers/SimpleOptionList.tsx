/*
 * Provides a bottom sheet and the list of actions to put in it. The caller keeps the open state
 * and hands over the options with a way to close; a press runs the option's action and then that.
 * A border parates the options, so the last one has none.
 */
import { StyleSheet, View } from 'react-native';
import type { IconProps } from '../icons';
import { dimmedWhilePressed, Pressable } from '../pressable';
import { Sheet } from '../sheet';
import { Text } from '../text';
import { Spacing, styleObject } from '../theme';

export type SimpleOption = {
  /**
   * Also the React key in the list, so no two options of one sheet may share it.
   */
  label: string;
  onPress?: () => void;
  style?: 'default' | 'destructive';
  icon?: IconProps['name'];
};

/**
 * Host, Paper and Content all come from this one sheet: whoever uses the composition below wraps
 * it in this Host, as FileDropperPicker does.
 */
export const SimpleOptionListSheet = Sheet({ native: 'bottom' });

export const SimpleOptionButton = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Pressable accessibilityLabel={label} style={dimmedWhilePressed(styles.option)} onPress={() => onPress()}>
    <Text size="H2" style={styles.label}>
      {label}
    </Text>
  </Pressable>
);

type SimpleOptionListSheetCompositionProps = { options: readonly SimpleOption[]; onClose: () => void };

/** The options of a sheet, by their labels alone. Each acts and then closes it. */
export const SimpleOptionListSheetComposition = ({ options, onClose }: SimpleOptionListSheetCompositionProps) => (
  <SimpleOptionListSheet.Paper>
    <SimpleOptionListSheet.Content noPadding>
      {options.map(({ label, onPress }, index) => (
        <View key={label} style={index < options.length - 1 && styleObject.borderBottom}>
          <SimpleOptionButton
            label={label}
            onPress={() => {
              // The sheet closes as soon as the action returns, without waiting for a promise. If
              // the action throws, onClose isn't reached.
              onPress?.();
              onClose();
            }}
          />
        </View>
      ))}
    </SimpleOptionListSheet.Content>
  </SimpleOptionListSheet.Paper>
);

const styles = StyleSheet.create({
  option: { alignItems: 'center', justifyContent: 'center', padding: Spacing.S16 },
  label: { textAlign: 'center' },
});
