/*
 * Ties the route EditSchemaVisibilityForRoom to its screen, and the type beside it to the params
 * that callers have to pass.
 */
import type { ScreenRecords } from 'src/navigation';
import { type RoomSchemaVisibilityParams, RoomSchemaVisibilityScreen } from './RoomSchemaVisibilityScreen';

export type RoomSchemaVisibilityRoutes = { EditSchemaVisibilityForRoom: RoomSchemaVisibilityParams };

export const roomSchemaVisibilityScreens: ScreenRecords<RoomSchemaVisibilityRoutes> = {
  EditSchemaVisibilityForRoom: RoomSchemaVisibilityScreen,
};
