/*
 * Holds the media by room, the one carousel and the search text, and in a separate slice the
 * chosen photo tab. Setting a room's media replaces its whole list and leaves other rooms alone.
 * Signing out resets the first state entirely, but the photo tab doesn't listen to it.
 */
import { createReducer, createSlice } from '@reduxjs/toolkit';
import { CarouselStateActions } from '../app/actions';
import { UserActions } from '../user/actions';
import { MiniMediaStateActions } from './actions';
import type { MiniMediaState } from './types';

const initialState: MiniMediaState = { medias: {}, carousel: { show: false }, search: '' };

export const miniMediaReducers = createReducer(initialState, (builder) => {
  builder
    .addCase(MiniMediaStateActions.set, (state, { payload: { roomId, medias } }) => {
      // Sorts a copy, since sort works in place and the array belongs to the action. With times
      // 1000 and 2000 the difference is positive, so 2000 comes first.
      const list = [...medias].sort((one, other) => other.createdAt.getTime() - one.createdAt.getTime());
      state.medias = { ...state.medias, [roomId]: { list } };
    })
    .addCase(MiniMediaStateActions.setSearchText, (state, { payload }) => {
      state.search = payload.search;
    })
    .addCase(MiniMediaStateActions.openMiniMediaCarousel, (state, { payload }) => ({
      ...state,
      carousel: { show: true, ...payload },
    }))
    // The next person on this phone looks for their own.
    .addCase(UserActions.userDisconnectedFromFirebase, () => initialState)
    .addMatcher(
      (action) =>
        MiniMediaStateActions.closeMiniMediaCarousel.match(action) || CarouselStateActions.close.match(action),
      (state) => {
        state.carousel = { show: false };
      },
    );
});

type PhotoTabState = { selectedTab: 'gallery' | 'map' };

/** How the photos of a room are looked at. */
export const PhotoTabSlice = createSlice({
  name: 'photoTab',
  initialState: { selectedTab: 'gallery' } as PhotoTabState,
  reducers: {
    updateSelectedTab: (_, { payload }: { payload: PhotoTabState['selectedTab'] }) => ({ selectedTab: payload }),
  },
  selectors: { selectedTab: ({ selectedTab }) => selectedTab },
});

export const PhotoTabSelectors = PhotoTabSlice.selectors;
