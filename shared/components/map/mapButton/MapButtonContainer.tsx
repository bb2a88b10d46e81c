/*
 * Joins a map button to the store, to analytics and to navigation. The context gives the ids, the
 * selectors turn them into names, and a press reports the event with those names before it opens
 * the map.
 */
import { useSelector } from 'react-redux';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectRoomTitle } from 'shared/core/modules/room';
import { selectSchemaName } from 'shared/core/modules/schema';
import { trackEvent } from 'shared/core/runtime/analytics';
import { getEvent } from './getEvent';
import { MapButton, type MapButtonProps } from './MapButton';
import type { MapContext } from './types';
import { useMapRedirection } from './useMapRedirection';

type MapButtonContainerProps = Omit<MapButtonProps, 'onPress'> & { context: MapContext };

/** The way to the map of what a screen shows. */
export function MapButtonContainer({ context, ...props }: MapButtonContainerProps) {
  const { toggleMap } = useMapRedirection({ context });
  // Locations differ in the ids they carry. The undefined defaults let all three be read from any
  // context, so the selector hooks below run in every render; for Home the ids stay undefined.
  const { roomId, schemaId, folderId } = { roomId: undefined, schemaId: undefined, folderId: undefined, ...context };
  const roomTitle = useSelector(selectRoomTitle(roomId));
  const schemaName = useSelector(selectSchemaName(schemaId));
  const modularFolderTitle = useSelector(ModularFolderSelectors.selectModularFolderTitle(folderId));
  const press = () => {
    trackEvent(getEvent(context, { roomTitle, schemaName, modularFolderTitle }));
    toggleMap();
  };
  return <MapButton {...props} onPress={press} />;
}
