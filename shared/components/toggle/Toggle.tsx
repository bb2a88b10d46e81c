import { Switch } from 'react-native';
import { Color } from 'shared/uiKit';

export type ToggleProps = {
  /** Names the switch for automated tests. */
  id?: string;
  value: boolean;
  setValue: (value: boolean) => void;
  accessibilityLabel?: string;
};

const colors = {
  trackColor: { false: Color.GREY_FRENCH, true: Color.BLUE_SAVOY },
  thumbColor: Color.WHITE,
  // Browsers have a colour of its own for the thumb of a switch that is on.
  activeThumbColor: Color.WHITE,
};

/** An on/off switch. */
export const Toggle = ({ id, value, setValue, accessibilityLabel }: ToggleProps) => (
  <Switch
    nativeID={id}
    testID={id}
    value={value}
    onValueChange={setValue}
    accessibilityLabel={accessibilityLabel}
    {...colors}
  />
);
