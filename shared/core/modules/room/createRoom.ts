import { identity } from 'platform/identity';
import { Api } from '../../backend/api';
import type { Payload } from '../../backend/callApi';
import { Firestore } from '../../backend/documents';
import { untilAnswered } from '../../backend/untilAnswered';
import { hasOwnBackEnd } from '../../runtime/environment';
import { DEFAULT_ROOM_FILTERS } from '../filter/state';

type NewRoom = Payload<'createRoomFromRecord'>;

/** A room that was just made stands among the latest. */
const LATEST = 20;

/** A name under which a room was asked for, and the rooms that had it before. */
export type RoomAttempt = { readonly title: string; readonly knownRoomIds: readonly string[] };

type Attempts = {
  /** Earlier ones, it may be from before the app had ended. */
  attempts?: readonly RoomAttempt[];
  findRoomIds: (title: string) => readonly string[];
  /** Told before anything leaves. */
  onAttempt: (attempts: readonly RoomAttempt[]) => void;
};

/**
 * For one room that somebody wants to make, however often they press the button: a try without an answer may have made
 * it, and the next one then finds that room in place of making another. It takes the name and the emoji that were chosen
 * since.
 */
export function createRoomMaker({ attempts = [], findRoomIds, onAttempt }: Attempts) {
  let tried = attempts;

  async function findMade({ poolId, recordProperties, emoji }: NewRoom): Promise<string | undefined> {
    const { data } = await Api.getRoomCards({ poolId, filters: DEFAULT_ROOM_FILTERS, limit: LATEST });
    const userId = identity.currentIdentity()?.uid;
    const made = data.find(
      (card) =>
        card.roomCreatedBy === userId &&
        tried.some(({ title, knownRoomIds }) => title === card.title && !knownRoomIds.includes(card.roomId)),
    );
    if (!made) return undefined;
    const { roomId } = made;
    if (made.title !== recordProperties.title?.value)
      await Api.editRoomRecord({ roomId, properties: recordProperties });
    if (emoji && made.emoji !== emoji) await Api.setRoomEmoji({ roomId, emoji });
    return roomId;
  }

  return async (room: NewRoom): Promise<string> => {
    const made = tried.length > 0 ? await findMade(room) : undefined;
    if (made) return made;
    const title = String(room.recordProperties.title?.value);
    if (!tried.some((attempt) => attempt.title === title)) {
      tried = [...tried, { title, knownRoomIds: findRoomIds(title) }];
      onAttempt(tried);
    }
    const roomId = await untilAnswered(
      () => Api.createRoomFromRecord(room),
      () => findMade(room),
    );
    // Our own back end answers once the documents have the room. On a slow network, asking them takes as long again.
    if (!hasOwnBackEnd()) await Firestore.untilRoomShows(roomId);
    return roomId;
  };
}
