import { Alert } from 'react-native';
import { identity } from '../identity';
import type { AlertButton, Alerts } from './contract';

export type * from './contract';

const getUserId = () => identity.currentIdentity()?.uid;

/** A phone doesn't let go of an alert. Whoever has signed in meanwhile can close it, and answers nothing. */
function forPresentUser({ onPress, ...button }: AlertButton): AlertButton {
  const userId = getUserId();
  return {
    ...button,
    onPress() {
      if (getUserId() === userId) onPress?.();
    },
  };
}

export const alerts: Alerts = {
  show: ({ title, message, buttons, isPersonal = false }) =>
    Alert.alert(title, message, isPersonal ? buttons.map(forPresentUser) : [...buttons], { cancelable: false }),
};
