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
 * it, and the next one then finds that room in place of making another. It takes the name and the emoji that were chosen
 * since. `knownRoomIds` are those from before.
 */
export function createRoomMaker(knownRoomIds: ReadonlySet<string>) {
  const triedTitles = new Set<unknown>();

  async function findMade({ poolId, recordProperties, emoji }: NewRoom): Promise<string | undefined> {
    const { data } = await Api.getRoomCards({ poolId, filters: DEFAULT_ROOM_FILTERS, limit: LATEST });
    const userId = identity.currentIdentity()?.uid;
    const made = data.find(
      ({ roomId, roomCreatedBy, title }) =>
        roomCreatedBy === userId && triedTitles.has(title) && !knownRoomIds.has(roomId),
    );
    if (!made) return undefined;
    const { roomId } = made;
    if (made.title !== recordProperties.title?.value)
      await Api.editRoomRecord({ roomId, properties: recordProperties });
    if (emoji && made.emoji !== emoji) await Api.setRoomEmoji({ roomId, emoji });
    return roomId;
  }

  return async (room: NewRoom): Promise<string> => {
    const made = triedTitles.size > 0 ? await findMade(room) : undefined;
    if (made) return made;
    triedTitles.add(room.recordProperties.title?.value);
    return untilAnswered(
      () => Api.createRoomFromRecord(room),
      () => findMade(room),
    );
  };
}
