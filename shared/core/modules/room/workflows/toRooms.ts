/*
 * Turns the raw room documents of one pool into domain rooms. It first waits for the pool's room
 * schema and flattens its sections into a dictionary of columns, once for the whole list. Each
 * document is then normalised, and its record is read by those columns.
 */
import type { Identified } from '../../../backend/normalisers/reading';
import { readList } from '../../../backend/normalisers/reading';
import { toRoomRecord } from '../../../backend/normalisers/records';
import { normalizeFirestoreRoom } from '../../../backend/normalisers/rooms';
import type { RawRoom } from '../../../backend/raw';
import type { Room } from '../../../domain/room';
import { ZSchemaUtils } from '../../../domain/schema';
import { waitFor } from '../../../runtime/sagaHelpers';
import { selectRoomSchema } from '../../schema/selectors';

/** How the rooms' own records are read depends on the room schema of their pool. They wait for it. */
export function* toRooms(poolId: string, documents: readonly Identified<RawRoom>[]) {
  const { rootSection } = yield* waitFor(selectRoomSchema(poolId));
  const columns = ZSchemaUtils.flattenColumnsDict(rootSection);
  return readList(documents, (document): Room => {
    const room = normalizeFirestoreRoom(document.id, document);
    // The record comes after the spread, so that the one read by the schema's columns wins over
    // any that the normalised room has.
    return { ...room, record: toRoomRecord(room, document.record, columns) };
  });
}
