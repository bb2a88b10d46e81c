/*
 * Renders TextProcessor with links, with a failing search for them and with no text, and checks
 * what is shown, opened or reported.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { TextProcessor } from './TextProcessor';

afterEach(() => jest.restoreAllMocks());

test('links open at once, and tell when they are held down', async () => {
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  const onLongPress = jest.fn();
  const text = 'Call 06 12 34 56 78 or see https://a.example/b';
  await render(
    <TextProcessor enablePhone enableLinks onLongPress={onLongPress}>
      {text}
    </TextProcessor>,
  );
  // The shown label has a sign in front and keeps its blanks, while the opened address has
  // neither.
  await fireEvent.press(screen.getByText('☏ 06 12 34 56 78'));
  expect(open).toHaveBeenCalledWith('tel:0612345678');
  await fireEvent(screen.getByText('https://a.example/b'), 'longPress');
  expect(onLongPress).toHaveBeenCalledWith('https://a.example/b', { matchedText: 'https://a.example/b' });
});

test('a text whose links cannot be found is shown all the same', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  // Makes the search for matches throw. It is put back before the screen is queried, so that the
  // failure stays within the rendering.
  const fail = jest.spyOn(String.prototype, 'matchAll').mockImplementation(() => {
    throw new Error('Too deep');
  });
  const text = 'See https://a.example';
  await render(<TextProcessor enableLinks>{text}</TextProcessor>);
  fail.mockRestore();
  expect(screen.getByText(text)).toBeTruthy();
  expect(warn).toHaveBeenCalled();
});

// An empty string is falsy, so the component returns null before it reaches AutoLink, which would
// draw an empty Text.
test('an empty text is nothing, not an empty line', async () => {
  const text = '';
  await render(<TextProcessor enableLinks>{text}</TextProcessor>);
  expect(screen.toJSON()).toBeNull();
});
