import { Alert } from 'react-native';
import { identity } from '../identity';
import type { Alerts } from './contract';

export type * from './contract';

const getUserId = () => identity.currentIdentity()?.uid;

/** A phone doesn't let go of an alert. Once it is over, or somebody else has signed in, people close it and answer nothing. */
export const alerts: Alerts = {
  show({ title, message, buttons, isPersonal = false }) {
    const userId = getUserId();
    let isOver = false;
    const answers = buttons.map(({ onPress, ...button }) => ({
      ...button,
      onPress() {
        if (!isOver && (!isPersonal || getUserId() === userId)) onPress?.();
      },
    }));
    Alert.alert(title, message, answers, { cancelable: false });
    return () => {
      isOver = true;
    };
  },
};
