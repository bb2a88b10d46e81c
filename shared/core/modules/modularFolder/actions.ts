/*
 * Defines the actions of the records in two groups: requests that ask for work, such as live
 * queries or an export, and state actions that report results or change what is shown. Subscribing
 * and keeping at hand come as pairs, whose second half has to carry the same payload as the first.
 * The export carries loader metadata from its start, and its two outcomes prepare theirs with the
 * loader helpers.
 */
import { createAction } from '@reduxjs/toolkit';
import type { CompositeCondition } from '../../domain/condition/types';
import type { FolderSchema } from '../../domain/schema/types';
import { LoaderStatus } from '../loader/types';
import {
  actionUpdateLoaderMetaFailure,
  actionUpdateLoaderMetaSuccess,
  createLoaderMeta,
  excelExportLoadingId,
} from '../loader/utils';
import type { KeptList, ModularFolderCarouselContent, ModularFolderVisibility, RoomLoadStatus } from './types';

/**
 * An export without a filterList leaves it undefined in the payload. Of the schema only the id is
 * required, though a whole schema may be passed.
 */
export const ModularFolderActions = {
  subscribeForPool: createAction<{ poolId: string }>('@modularFolder/SUBSCRIBE_FOR_POOL'),
  unsubscribeForPool: createAction<{ poolId: string }>('@modularFolder/UNSUBSCRIBE_FOR_POOL'),
  subscribeForRoom: createAction<{ roomId: string }>('@modularFolder/SUBSCRIBE_FOR_ROOM'),
  unsubscribeForRoom: createAction<{ roomId: string }>('@modularFolder/UNSUBSCRIBE_FOR_ROOM'),
  /** While somebody reads of these records, the device keeps them. */
  keepAtHand: createAction<{ roomId: string; ids: readonly string[] }>('@modularFolder/KEEP_AT_HAND'),
  stopKeepingAtHand: createAction<{ roomId: string; ids: readonly string[] }>('@modularFolder/STOP_KEEPING_AT_HAND'),
  exportToExcel: createAction(
    '@modularFolder/EXPORT_TO_EXCEL',
    (schema: Pick<FolderSchema, 'id'>, filterList?: CompositeCondition) => ({
      payload: { schema, filterList },
      meta: createLoaderMeta({ id: excelExportLoadingId, status: LoaderStatus.LOADING }),
    }),
  ),
};

/**
 * Lets callers leave out the index. Opening with { roomId: 'site', folderId: 'a' } gives a payload
 * with initialIndex 0, so whoever reads the content finds a number there.
 */
type CarouselOpening = Omit<ModularFolderCarouselContent, 'initialIndex'> & { initialIndex?: number };

export const ModularFolderStateActions = {
  updateRoomLoadStatus: createAction<{ roomId: string; status: RoomLoadStatus }>(
    '@modularFolder/state/UPDATE_ROOM_LOAD_STATUS',
  ),
  noteKeptList: createAction<{ roomId: string; kept: KeptList }>('@modularFolder/state/NOTE_KEPT_LIST'),
  openCarousel: createAction(
    '@modularFolder/state/OPEN_CAROUSEL',
    ({ initialIndex = 0, ...content }: CarouselOpening) => ({ payload: { ...content, initialIndex } }),
  ),
  closeCarousel: createAction('@modularFolder/state/CLOSE_CAROUSEL'),
  exportToExcelSuccess: createAction('@modularFolder/state/EXPORT_TO_EXCEL_SUCCESS', actionUpdateLoaderMetaSuccess),
  exportToExcelFailure: createAction('@modularFolder/state/EXPORT_TO_EXCEL_FAILURE', actionUpdateLoaderMetaFailure),
  cleanModularFolderList: createAction('@modularFolder/CLEAN_MODULAR_FOLDER_LIST'),
  /** The room has no records any more: a snapshot without records names no room. */
  emptyRoom: createAction<{ roomId: string }>('@modularFolder/state/EMPTY_ROOM'),
  setIdsForVisibility: createAction<{ visibility: ModularFolderVisibility; ids: readonly string[] }>(
    '@modularFolder/state/SET_IDS_FOR_VISIBILITY',
  ),
};
