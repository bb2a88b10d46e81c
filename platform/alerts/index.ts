import { Alert } from 'react-native';
import type { Alerts } from './contract';
import { untilSignOut } from './untilSignOut';

export type * from './contract';

/** React Native can't take an alert away. It stays for somebody to press, which then does nothing. */
export const alerts: Alerts = {
  show({ title, message, buttons, isPersonal }) {
    let isOver = false;
    const end = () => {
      isOver = true;
      stopWatching();
    };
    let stopWatching = () => {};
    if (isPersonal) stopWatching = untilSignOut(end);
    const answers = buttons.map(({ onPress, ...button }) => ({
      ...button,
      onPress() {
        if (isOver) return;
        end();
        onPress?.();
      },
    }));
    Alert.alert(title, message, answers, { cancelable: false });
    return end;
  },
};
