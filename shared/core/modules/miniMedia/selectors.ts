/*
 * Reads room media, the carousel and the search text from the store. The factories wrapped in
 * weakMapMemoize give the same selector for the same arguments, so its cached result keeps its
 * identity between renders. The list selectors answer with an empty list both for a room without
 * media and for one whose media haven't arrived; selectAreMiniMediasLoaded tells the two apart.
 * The carousel selector joins the room's media with the files of its folders.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import type { MiniMedia } from '../../domain/miniMedia';
import { getEmptyArray } from '../../runtime/helpers';
import { selectRoomDirectories } from '../directory/selectors';
import { selectMapMinZoomReached, selectMapVisibleMarkerIds } from '../room/selectors';
import type { RoomSlice } from '../room/types';
import { getGeolocatedMiniMedias, onlyMiniMediaOfType } from '../room/utils';
import type { MiniMediaSlice } from './types';

type MediaType = MiniMedia['type'];

const selectList =
  (roomId: string) =>
  ({ miniMedia }: MiniMediaSlice): readonly MiniMedia[] =>
    miniMedia.medias[roomId]?.list ?? getEmptyArray();

/**
 * The types arrive as one string because the memoization compares arrays by identity: a new
 * ['image', 'video'] on every call would make a new selector, while 'image,video' finds the
 * earlier one.
 */
const selectOfTypes = weakMapMemoize(<Type extends MediaType>(roomId: string, types: string) =>
  createSelector([selectList(roomId)], (medias) => onlyMiniMediaOfType(medias, types.split(',') as Type[])),
);

/** Newest first. */
export const selectMiniMediasOfType = <Type extends MediaType>(roomId: string, types: readonly Type[]) =>
  selectOfTypes<Type>(roomId, types.join());

export const selectAreMiniMediasLoaded =
  (roomId: string) =>
  ({ miniMedia }: MiniMediaSlice): boolean =>
    roomId in miniMedia.medias;

export const selectMiniMediasCount = (roomId: string, types: readonly MediaType[]) => (state: MiniMediaSlice) =>
  selectMiniMediasOfType(roomId, types)(state).length;

/** Nothing where the room's media haven't arrived. */
export const selectGeolocatedMiniMedias = weakMapMemoize((roomId: string) =>
  createSelector(
    [({ miniMedia }: MiniMediaSlice) => miniMedia.medias[roomId]?.list],
    (medias) => medias && getGeolocatedMiniMedias(medias),
  ),
);

/** Whether the map leaves photos out that it could show from farther away. */
export const selectShouldDisplayShowAllMiniImages =
  (roomId: string) =>
  (state: MiniMediaSlice & RoomSlice): boolean =>
    !selectMapMinZoomReached(roomId)(state) &&
    (selectGeolocatedMiniMedias(roomId)(state) ?? []).length !== selectMapVisibleMarkerIds(roomId)(state).length;

export const selectMiniMediaCarousel = ({ miniMedia }: MiniMediaSlice) => miniMedia.carousel;

export const selectMiniMediaSearch = ({ miniMedia }: MiniMediaSlice) => miniMedia.search;

/** What the open carousel pages through in the room, and where it begins. Only folders know of videos. */
export const selectMiniMediaCarouselData = weakMapMemoize((roomId: string) =>
  createSelector(
    [selectMiniMediaCarousel, selectMiniMediasOfType(roomId, ['image', 'video']), selectRoomDirectories(roomId)],
    (carousel, inRoom, directories): { initialIndex: number; medias: readonly MiniMedia[] } | undefined => {
      if (!carousel.show || carousel.roomId !== roomId) return undefined;
      const { messageId, mediaIds } = carousel;
      const filed = directories.flatMap(({ files }) => files);
      // Of two entries with the same message id the later one wins, so the room's own medium
      // replaces the folder's file.
      const byMessageId = new Map([...filed, ...inRoom].map((media) => [media.messageId, media]));
      // Ids found in neither source drop out. An empty mediaIds stays empty, as only a missing one
      // falls back to the room.
      const medias = mediaIds?.flatMap((id) => byMessageId.get(id) ?? []) ?? inRoom;
      // A message that isn't among the media gives -1, which becomes 0: the carousel then begins
      // at the first.
      return {
        medias,
        initialIndex: Math.max(
          0,
          medias.findIndex((media) => media.messageId === messageId),
        ),
      };
    },
  ),
);
