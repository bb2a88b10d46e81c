import type { ParamListBase } from '@react-navigation/native';
import type { StackNavigationProp } from '@react-navigation/stack';
import { device } from 'platform/device';
import { type ComponentType, useEffect, useState } from 'react';
import { useRawNavigation } from 'src/navigation';

/** In milliseconds. No screen takes longer to come, and it may be there already: then its end is told to nobody. */
const LONGEST_TRANSITION = 500;

/** Draws the component once the screen has come. An Android camera that starts meanwhile makes the screen jerk. */
export const ensureDoneAnimating = <Props extends object>(Component: ComponentType<Props>): ComponentType<Props> =>
  function EnsureDoneAnimating(props: Props) {
    const navigation = useRawNavigation() as StackNavigationProp<ParamListBase>;
    const [isDone, setDone] = useState(device.isBrowser || device.operatingSystem !== 'android');
    useEffect(() => {
      if (isDone) return;
      const finish = () => setDone(true);
      const stopListening = navigation.addListener('transitionEnd', finish);
      const latest = setTimeout(finish, LONGEST_TRANSITION);
      return () => {
        stopListening();
        clearTimeout(latest);
      };
    }, [isDone, navigation]);
    return isDone ? <Component {...props} /> : null;
  };
