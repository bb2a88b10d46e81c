/*
 * Checks that a disabled card ignores touches, which colour its title takes, and that content
 * replaces a description.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Color, ColorStyle } from 'shared/uiKit/theme';
import { ActionCard } from '.';

test.each([
  [false, Color.RED_TOMATO],
  [true, ColorStyle.FONT_LOW_EMPHASIS],
])('a disabled card does nothing, and is grey: %s', async (greyedWhenDisabled, color) => {
  // One mock serves both press and long press, so a single check at the end covers the two.
  const action = jest.fn();
  const card = { text: 'Archive', color: 'RED_TOMATO', action, onLongPress: action, greyedWhenDisabled };
  await render(<ActionCard {...card} disabled description="No" content={<Text>Yes</Text>} />);
  await fireEvent.press(screen.getByText('Archive'));
  await fireEvent(screen.getByText('Archive'), 'longPress');
  expect(action).not.toHaveBeenCalled();
  expect(screen.getByText('Archive')).toHaveStyle({ color });
  expect(screen.getByText('Yes')).toBeTruthy();
  // Both were passed in, and content wins.
  expect(screen.queryByText('No')).toBeNull();
});
