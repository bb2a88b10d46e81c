import type { MapViewHandle } from 'platform/mapView';
import type { RefObject } from 'react';
import { useTranslation } from 'react-i18next';
import type { Coordinates } from 'shared/core/runtime/helpers';
import { Button } from 'shared/uiKit';

const MOVE_MS = 500;
/** The widest that still shows the streets around. */
const STREETS_DELTA = 0.01;

type MyPositionButtonProps = { map: RefObject<MapViewHandle | null>; position: Coordinates };

/** Leads the map to where the person is. One that shows more than the streets around comes closer. */
export function MyPositionButton({ map, position }: MyPositionButtonProps) {
  const { t } = useTranslation();
  async function goThere(): Promise<void> {
    const shown = await map.current?.getPosition();
    const [latitudeDelta, longitudeDelta] = [shown?.region.latitudeDelta, shown?.region.longitudeDelta].map((delta) =>
      Math.min(delta ?? STREETS_DELTA, STREETS_DELTA),
    ) as [number, number];
    map.current?.moveTo({ ...position, latitudeDelta, longitudeDelta }, MOVE_MS);
  }
  return <Button variant="MAP" icon="navigation-pointer-01" accessibilityLabel={t('myPosition')} onPress={goThere} />;
}
