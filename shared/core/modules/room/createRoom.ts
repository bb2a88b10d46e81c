import { identity } from 'platform/identity';
import { Api } from '../../backend/api';
import type { Payload } from '../../backend/callApi';
import { untilAnswered } from '../../backend/untilAnswered';
import { DEFAULT_ROOM_FILTERS } from '../filter/state';

type NewRoom = Payload<'createRoomFromRecord'>;

/** A room that was just made stands among the latest. */
const LATEST = 20;

/**
 * For one room that somebody wants to make, however often they press the button: a try without an answer may have made
 * it, and the next one then finds that room in place of making another. `knownRoomIds` are those from before.
 */
export function createRoomMaker(knownRoomIds: ReadonlySet<string>) {
  let mayBeMade = false;

  async function findMade({ poolId, recordProperties }: NewRoom): Promise<string | undefined> {
    const { data } = await Api.getRoomCards({ poolId, filters: DEFAULT_ROOM_FILTERS, limit: LATEST });
    const userId = identity.currentIdentity()?.uid;
    const made = data.find(
      ({ roomId, roomCreatedBy, title }) =>
        roomCreatedBy === userId && title === recordProperties.title?.value && !knownRoomIds.has(roomId),
    );
    return made?.roomId;
  }

  return async (room: NewRoom): Promise<string> => {
    const made = mayBeMade ? await findMade(room) : undefined;
    if (made) return made;
    mayBeMade = true;
    return untilAnswered(
      () => Api.createRoomFromRecord(room),
      () => findMade(room),
    );
  };
}
