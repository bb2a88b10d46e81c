import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { PlaceContext } from 'shared/components/place';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { Pressable } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { PlaceViewer } from './PlaceViewer';

type GeolocationOpenerProps = {
  geolocation: Geolocation;
  context: PlaceContext;
  onLongPress?: () => void;
  children: ReactNode;
};

/** A press shows the place on a map. */
export const GeolocationOpener = memo(function GeolocationOpener({
  geolocation,
  context,
  onLongPress,
  children,
}: GeolocationOpenerProps) {
  const { t } = useTranslation();
  const [isOpen, open, close] = useBooleanState();
  return (
    <>
      <Pressable
        accessibilityLabel={t('openMap')}
        style={dimmedWhilePressed(undefined)}
        onPress={open}
        onLongPress={onLongPress}
      >
        {children}
      </Pressable>
      <PlaceViewer geolocation={geolocation} context={context} isVisible={isOpen} onClose={close} />
    </>
  );
});
