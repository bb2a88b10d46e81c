/*
 * Binds the two calls that start and stop synchronizing rooms with SharePoint.
 */
import { givesAnswer } from './answers';

export const sharepointApi = {
  stopSynchronizeRoomWithSharepoint: givesAnswer('stopSynchronizeRoomWithSharepoint'),
  synchronizeRoomWithSharepoint: givesAnswer('synchronizeRoomWithSharepoint'),
};
