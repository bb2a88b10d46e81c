/*
 * Gives `ListCell` a layout handler that throws, and checks that the error for a missing row is
 * swallowed while another one gets through.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { ListCell } from './ListCell';

test.each([
  ['a row that has gone may still be measured', 'index out of bounds, not enough layouts', false],
  ['any other failure is told', 'out of memory', true],
])('%s', async (_, message, isFatal) => {
  const onLayout = () => {
    throw new Error(message);
  };
  await render(<ListCell testID="row" onLayout={onLayout} />);
  const measure = () => fireEvent(screen.getByTestId('row'), 'layout', { nativeEvent: {} });
  // The async wrapper turns a synchronous throw into a rejection, which `rejects` needs.
  if (isFatal) await expect(async () => measure()).rejects.toThrow(message);
  else await measure();
});
