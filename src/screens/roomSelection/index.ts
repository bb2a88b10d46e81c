import type { ScreenRecords } from 'src/navigation';
import type { SharedDetails } from './externalElements';
import { RoomSelectionScreen } from './RoomSelectionScreen';

export { type SharedDetails, toSharedDetails } from './externalElements';

export type RoomSelectionRoutes = { RoomSelection: SharedDetails };

export const roomSelectionScreens: ScreenRecords<RoomSelectionRoutes> = { RoomSelection: RoomSelectionScreen };
