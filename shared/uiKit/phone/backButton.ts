/*
 * Hands Android's back button to the handlers; React Native itself asks the one added last first.
 */
import { BackHandler as AndroidBackHandler } from 'react-native';
import type { BackButton } from './contract';

export const backButton: BackButton = {
  subscribe(handler) {
    const subscription = AndroidBackHandler.addEventListener('hardwareBackPress', handler);
    return () => subscription.remove();
  },
};
