/*
 * Checks what two kinds of field hand to their callbacks: the shortened text of a limited one, and
 * the match of a link that was tapped in one with matchers.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { URL_REGEX } from '../textProcessor';
import { LimitedTextInput } from './LimitedTextInput';
import { TextInputWithMatchers } from './TextInputWithMatchers';

// The emoji takes two UTF-16 units, so the last text is 401 long: it is dropped whole, which
// leaves 399 and not 400. At exactly 350 there is no counter yet.
test.each([
  ['a'.repeat(450), 'a'.repeat(400), '400/400'],
  ['a'.repeat(351), 'a'.repeat(351), '351/400'],
  ['a'.repeat(350), 'a'.repeat(350), undefined],
  [`${'a'.repeat(399)}👷`, 'a'.repeat(399), '399/400'],
])('a limited field keeps whole characters up to its limit, and counts near it', async (typed, kept, counter) => {
  const onChangeText = jest.fn();
  const buildField = (value: string) => (
    <LimitedTextInput
      accessibilityLabel="Field"
      maxLength={400}
      maxLengthLabelThreshold={350}
      value={value}
      onChangeText={onChangeText}
    />
  );
  await render(buildField(''));
  await fireEvent.changeText(screen.getByLabelText('Field'), typed);
  expect(onChangeText).toHaveBeenCalledWith(kept);
  // The value belongs to the owner, so the counter is read only after the kept text has been given
  // back.
  await screen.rerender(buildField(kept));
  expect(screen.queryByText(/\/400$/)?.props.children).toBe(counter);
});

describe('a field with links, on a phone', () => {
  // Field reports a tap 50 ms after the press, which the test skips by running the timers.
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  // The link starts at 4 and is 17 long, so `pressAt` takes the places 5 to 20: 8 is inside, 21 is
  // not. A selection from 8 to 12 isn't reported as a tap.
  test.each([
    ['within a link opens it', { start: 8, end: 8 }, 1],
    ['behind a link writes on', { start: 21, end: 21 }, 0],
    ['that marks a word opens nothing', { start: 8, end: 12 }, 0],
  ])('a tap %s', async (_, selection, times) => {
    const onPress = jest.fn();
    await render(
      <TextInputWithMatchers
        accessibilityLabel="Field"
        value="See https://a.example"
        matchers={[{ pattern: URL_REGEX, onPress }]}
      />,
    );
    const field = screen.getByLabelText('Field');
    await fireEvent.press(field);
    await fireEvent(field, 'selectionChange', { nativeEvent: { selection } });
    jest.runAllTimers();
    expect(onPress).toHaveBeenCalledTimes(times);
    if (times) expect(onPress).toHaveBeenCalledWith({ matchedText: 'https://a.example' });
  });
});
