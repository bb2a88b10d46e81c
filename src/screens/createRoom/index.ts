/*
 * Gives the navigator this flow's one route, whose params may be left out.
 */
import type { ScreenRecords } from 'src/navigation';
import { type CreateRoomParams, CreateRoomScreen } from './CreateRoomScreen';

export type CreateRoomRoutes = { CreateRoom: CreateRoomParams | undefined };

export const createRoomScreens: ScreenRecords<CreateRoomRoutes> = { CreateRoom: CreateRoomScreen };
