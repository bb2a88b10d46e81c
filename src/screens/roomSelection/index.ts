/*
 * Gathers what navigation needs from this folder: the route's params, its screen and the helpers
 * that build the params.
 */
import type { ScreenRecords } from 'src/navigation';
import { RoomSelectionScreen } from './RoomSelectionScreen';
import type { SharedDetails } from './sharedDetails';

export { SharedDetailsHelpers } from './sharedDetails';

export type RoomSelectionRoutes = { RoomSelection: SharedDetails };

export const roomSelectionScreens: ScreenRecords<RoomSelectionRoutes> = { RoomSelection: RoomSelectionScreen };
