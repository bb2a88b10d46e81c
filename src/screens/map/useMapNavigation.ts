/*
 * Turns the context a map was opened with into the variant of `MapNavigation` that fits it: all
 * rooms for 'Home', one record for 'ModularFolderDetails', and one room for the other places. Each
 * variant carries its own `onMarkerAction`, which either navigates to another screen or dispatches
 * an action that opens a carousel. The variant for one room also mixes in what the store holds for
 * that room.
 */
import { useMemo } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { MapContext } from 'shared/components/map/mapButton';
import { MiniMediaStateActions } from 'shared/core/modules/miniMedia';
import { ModularFolderStateActions } from 'shared/core/modules/modularFolder';
import { selectMapDisplayMode } from 'shared/core/modules/room';
import { useNavigationService } from 'src/navigation';
import type { MapNavigation } from './types';

/**
 * Holds no entry for 'Conversation', whose display comes from the store instead. Opened from
 * 'PhotoGallery', a map gets 'media'.
 */
const displays = { PhotoGallery: 'media', ModularFolders: 'folder' } as const;

/** Where a map was opened from says what it shows, and what its markers lead to. */
export function useMapNavigation(context: MapContext): MapNavigation {
  const dispatch = useDispatch();
  const navigationService = useNavigationService();
  // Hooks have to run on each render, so this stands before the branches. A context without a room
  // selects with undefined.
  const { displayMode, schemaId } = useSelector(selectMapDisplayMode('roomId' in context ? context.roomId : undefined));
  return useMemo((): MapNavigation => {
    if (context.location === 'Home') {
      return {
        geoDetail: 'rooms',
        onMarkerAction: (roomId) =>
          navigationService.navigate('Conversation', {
            roomId,
            backOptions: { routeName: 'Map', params: { context } },
          }),
      };
    }
    const { roomId } = context;
    if (context.location === 'ModularFolderDetails') {
      const { folderId } = context;
      return {
        geoDetail: 'modularFolder',
        roomId,
        modularFolderId: folderId,
        onMarkerAction: (initialIndex) =>
          dispatch(ModularFolderStateActions.openCarousel({ folderId, roomId, initialIndex })),
      };
    }
    // A schema from the store wins over the one in the context, which counts only while the store
    // gives null or undefined.
    return {
      geoDetail: 'room',
      roomId,
      schemaId: schemaId ?? ('schemaId' in context ? context.schemaId : undefined),
      initialCenter: 'initialCenter' in context ? context.initialCenter : undefined,
      display: context.location === 'Conversation' ? displayMode : displays[context.location],
      onMarkerAction(action) {
        if (action.type === 'media') {
          dispatch(MiniMediaStateActions.openMiniMediaCarousel({ roomId, messageId: action.messageId }));
        } else {
          // This `schemaId` belongs to the pressed marker and hides the outer one, which only
          // filters the map.
          const { folderId, schemaId } = action;
          navigationService.navigate('ModularFolderDetails', { folderId, roomId, schemaId });
        }
      },
    };
  }, [context, displayMode, schemaId, dispatch, navigationService]);
}
