/*
 * Gives the calls on rooms, from creating and archiving to pinning. The methods differ in what
 * they hand on: the bare result, {data: result} or nothing. The import goes through `orderOnce`,
 * so a repeat within ten minutes of a lost answer keeps its request id.
 */
import type { RawRoomNotificationSource } from '../raw';
import { givesAnswer, givesNothing, givesNothingToOrder, givesResult } from './answers';
import { orderOnce } from './orderOnce';

const changeRoomNotificationSource = givesResult('changeRoomNotificationSource');

type RoomNotificationFilter = { roomId: string; notificationFilter: RawRoomNotificationSource };

export const roomApi = {
  archiveRoom: givesAnswer('archiveRoomForAll'),
  // Only the names change on the way: a filter of "all" is sent as `allowedNotificationSource`
  // "all".
  changeRoomNotificationFilter: ({ roomId, notificationFilter }: RoomNotificationFilter) =>
    changeRoomNotificationSource({ roomId, allowedNotificationSource: notificationFilter }),
  changeRoomUsers: givesAnswer('changeRoomUsers'),
  createRoomFromRecord: givesResult('createRoomFromRecord'),
  deleteRoom: givesNothing('deleteRoom'),
  editRoomRecord: givesAnswer('editRoomRecord'),
  getRoomCards: givesAnswer('getRoomCards'),
  importRoomFromRecords: orderOnce(givesNothingToOrder('importRoomFromRecords')),
  markRoomAsUnread: givesNothing('markRoomAsUnread'),
  pinRoom: givesNothing('pinRoom'),
  setArchive: givesAnswer('setArchive'),
  setRoomEmoji: givesNothing('setRoomEmoji'),
  setRoomLocationFromMessage: givesNothing('setRoomLocationFromMessage'),
  toggleRoomVisibility: givesAnswer('toggleRoomVisibility'),
  unpinRoom: givesNothing('unpinRoom'),
};
