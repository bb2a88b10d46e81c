import { useSelector } from 'react-redux';
import { getSelectColumnOption } from 'shared/core/domain/schema';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { selectRoomSchemaStatusColumn } from 'shared/core/modules/schema';
import { Color } from 'shared/uiKit';

/** The colour of the room's status, by which maps tell rooms apart. */
export function useRoomColor({ poolId, statusId }: RoomCard): string {
  const column = useSelector(selectRoomSchemaStatusColumn(poolId));
  const status = column && statusId ? getSelectColumnOption(column, statusId) : undefined;
  return status?.color || Color.ORANGE_BASIC;
}
