import { useSelector } from 'react-redux';
import { selectNavigationSwitch } from 'shared/core/modules/app';
import { Preloader } from 'shared/uiKit';
import { AppStack } from './AppStack';

export function RootStack() {
  const navigationSwitch = useSelector(selectNavigationSwitch);
  return navigationSwitch === 'ok' ? <AppStack /> : <Preloader absoluteFill transparent />;
}
