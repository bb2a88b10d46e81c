/** The steps of a new room, in their order. */
export enum CreateRoomPanelEnum {
  CREATE_ROOM,
  LOCATION,
  MEMBERS,
  DETAILS,
}

export const createRoomPanelCount = 4;
