/*
 * Makes its children pressable and, on a press, hands a map viewer to whatever shows things above
 * the messages. The viewer is not drawn inside the row, so it keeps its own open state.
 */
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { PlaceContext } from 'shared/components/place';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { Pressable } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { useShowAboveMessages } from '../AboveMessages';
import { PlaceViewer } from './PlaceViewer';

/**
 * Starts open, because a press is what brings it up. Closing just turns isVisible off and leaves
 * the viewer mounted, so the panel itself handles its way out.
 */
function OpenedPlace(place: Pick<GeolocationOpenerProps, 'geolocation' | 'context'>) {
  const [isOpen, , close] = useBooleanState(true);
  return <PlaceViewer {...place} isVisible={isOpen} onClose={close} />;
}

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
  // Comes from a context-like hook, so it is taken during render and called later, in the press.
  const showAboveMessages = useShowAboveMessages();
  return (
    <Pressable
      accessibilityLabel={t('openMap')}
      style={dimmedWhilePressed(undefined)}
      onPress={() => showAboveMessages(<OpenedPlace geolocation={geolocation} context={context} />)}
      onLongPress={onLongPress}
    >
      {children}
    </Pressable>
  );
});
