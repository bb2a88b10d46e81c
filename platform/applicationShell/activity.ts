/*
 * Turns app state changes into booleans: `inactive` and `background` both give false.
 */
import { AppState } from 'react-native';

export function onActiveChange(listener: (isActive: boolean) => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => listener(state === 'active'));
  return () => subscription.remove();
}
