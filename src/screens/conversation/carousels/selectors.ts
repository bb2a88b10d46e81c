import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import type { UserMessage } from 'shared/core/domain/message';
import { selectors } from 'shared/core/modules/message';
import { type RoomSlice, selectRoomCarousel } from 'shared/core/modules/room';

export type MediaMessage = Extract<UserMessage, { type: 'image' | 'video' }>;

/** The room's photos and films, oldest first, and the place of the one that was pressed: -1 if it's gone. */
export const selectRoomCarouselData = weakMapMemoize((roomId: string) =>
  createSelector(
    [(state: RoomSlice) => selectRoomCarousel(state), selectors.selectMessagesWithType(['image', 'video'], roomId)],
    (carousel, messages) =>
      carousel?.show
        ? {
            messages: messages as readonly MediaMessage[],
            initialIndex: messages.findIndex(({ id }) => id === carousel.messageId),
          }
        : undefined,
  ),
);
