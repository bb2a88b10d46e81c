import { StyleSheet } from 'react-native';
import { type ColorValue, Icon, type IconProps, Pressable, Spacing } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';

const SIZE = 34;

type ModularFolderLeftIconProps = {
  accessibilityLabel: string;
  name: IconProps['name'];
  color?: ColorValue;
  /** Makes it a checkbox for screen readers. */
  isChecked?: boolean;
  onClick?: () => void;
  disabled?: boolean;
};

/** What a record's card begins with. It can be hit anywhere beside the title: also with gloves on. */
export const ModularFolderLeftIcon = ({
  accessibilityLabel,
  name,
  color = 'FONT_LOW_EMPHASIS',
  isChecked,
  onClick,
  disabled = false,
}: ModularFolderLeftIconProps) => (
  <Pressable
    accessibilityLabel={accessibilityLabel}
    accessibilityRole={isChecked === undefined ? 'button' : 'checkbox'}
    aria-checked={isChecked}
    aria-hidden={!onClick}
    disabled={disabled || !onClick}
    style={dimmedWhilePressed(styles.icon)}
    onPress={() => onClick?.()}
  >
    <Icon name={name} size={SIZE} color={color} />
  </Pressable>
);

const styles = StyleSheet.create({
  icon: { alignSelf: 'stretch', justifyContent: 'center', paddingHorizontal: Spacing.S8 },
});
