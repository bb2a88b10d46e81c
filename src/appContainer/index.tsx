import { useSelector } from 'react-redux';
import { selectNavigationSwitch } from 'shared/core/modules/app';
import { PortalHost, PortalProvider, Preloader, Text } from 'shared/uiKit';

export function AppContainer() {
  const navigationSwitch = useSelector(selectNavigationSwitch);
  return (
    <PortalProvider>
      {navigationSwitch === 'loading' ? <Preloader absoluteFill transparent /> : <Text>{navigationSwitch}</Text>}
      <PortalHost />
    </PortalProvider>
  );
}
