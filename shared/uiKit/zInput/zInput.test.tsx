/*
 * Follows one field through two rounds of focus and blur. The first types nothing and must report
 * nothing; in the second the stored text changes while somebody is typing.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { ZInput } from './ZInput';

test('an uncontrolled field never loses the text that its owner has stored', async () => {
  const onChangeText = jest.fn();
  const buildField = (stored: string) => <ZInput label="Name" defaultValue={stored} onChangeText={onChangeText} />;
  await render(buildField('Anna'));
  const field = screen.getByLabelText('Name');
  await fireEvent(field, 'focus', {});
  await fireEvent(field, 'blur', {});
  expect(onChangeText).not.toHaveBeenCalled();

  await fireEvent(field, 'focus', {});
  await fireEvent.changeText(field, 'Anna B');
  expect(onChangeText).toHaveBeenLastCalledWith('Anna B');
  // Somebody else's change comes in between: the text being written wins.
  await screen.rerender(buildField('Anne'));
  expect(field.props.value).toBe('Anna B');
  expect(onChangeText).toHaveBeenLastCalledWith('Anna B');
  // Blur ends the draft. This owner never stored 'Anna B', so the field falls back to its current
  // defaultValue.
  await fireEvent(field, 'blur', {});
  expect(field.props.value).toBe('Anne');
});
