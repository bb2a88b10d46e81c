import { useMemo } from 'react';
import { useRoomTableSchemaForCreation } from 'shared/components/modular/details';
import type { ModularRecordProperties } from 'shared/core/domain/record';
import { type RoomSchema, ZSchemaRemarkableColumns, ZSchemaUtils } from 'shared/core/domain/schema';

const { ROOM_TITLE, ROOM_MEMBERS } = ZSchemaRemarkableColumns;

/** What is left to fill in: the steps before have asked for the name, the members and, it may be, the place. */
export function useOfferedSections(schema: RoomSchema, properties: ModularRecordProperties) {
  const fillable = useRoomTableSchemaForCreation(schema);
  const placeKey = ZSchemaUtils.getFirstColumnOfType(schema, 'geolocation')?.key;
  const knownPlaceKey = placeKey !== undefined && properties[placeKey]?.value ? placeKey : undefined;
  return useMemo(() => {
    const asked = [ROOM_TITLE, ROOM_MEMBERS, knownPlaceKey];
    return ZSchemaUtils.withoutSpecificColumns(fillable, ({ key }) => asked.includes(key)).rootSection;
  }, [fillable, knownPlaceKey]);
}
