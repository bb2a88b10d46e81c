/*
 * Renders the whole app and expects 'hello' on screen.
 */
import { render, screen } from '@testing-library/react-native';
import { App } from './App';

test('draws', async () => {
  await render(<App />);
  expect(screen.getByText('hello')).toBeTruthy();
});
