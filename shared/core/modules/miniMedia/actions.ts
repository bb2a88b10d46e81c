/*
 * Defines the actions around a room's media: some ask for work such as subscribing or opening, the
 * others carry results into the state. Opening also carries loader metadata, so the request itself
 * announces that its card is loading.
 */
import { createAction } from '@reduxjs/toolkit';
import type { MiniMedia } from '../../domain/miniMedia';
import { LoaderStatus } from '../loader/types';
import { createLoaderMeta } from '../loader/utils';

type InRoom = { roomId: string };
type OneMedia = InRoom & { messageId: string };

/**
 * Room `site` and message `plan` give `site-plan`. Whatever ends the loading has to use the same
 * id.
 */
export const generateOpenMiniMediaLoaderId = (roomId: string, messageId: string) => `${roomId}-${messageId}`;

export const MiniMediaActions = {
  subscribeToMiniMedias: createAction<InRoom>('@miniMedia/SUBSCRIBE'),
  unsubscribeFromMiniMedias: createAction<InRoom>('@miniMedia/UNSUBSCRIBE'),
  /**
   * Shows a photo or video in the carousel, with the others of the folder where it was found, and a document in the
   * phone's viewer.
   */
  openMiniMedia: createAction(
    '@miniMedia/OPEN',
    (payload: OneMedia & { directoryId?: string; trackingSource: string }) => ({
      payload,
      meta: createLoaderMeta({
        id: generateOpenMiniMediaLoaderId(payload.roomId, payload.messageId),
        status: LoaderStatus.LOADING,
      }),
    }),
  ),
};

/**
 * Search text and closing carry no room, unlike the other two, so they can't be told apart by
 * room.
 */
export const MiniMediaStateActions = {
  set: createAction<InRoom & { medias: readonly MiniMedia[] }>('@miniMedia/SET'),
  setSearchText: createAction<{ search: string }>('@miniMedia/SET_SEARCH_TEXT'),
  openMiniMediaCarousel: createAction<OneMedia & { mediaIds?: readonly string[] }>('@miniMedia/OPEN_CAROUSEL'),
  closeMiniMediaCarousel: createAction('@miniMedia/CLOSE_CAROUSEL'),
};
