/*
 * Builds the column context for a schema's record: the defaults from its lock lookup and ordered
 * columns, with the title column's editable check swapped for one that compares room ids. The
 * result is memoized, so it keeps its identity until the default context or the id of the everyone
 * room changes.
 */
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { type ModularColumnsContext, useDefaultModularColumnContext } from 'shared/components/modular/details';
import { ZSchemaRemarkableColumns } from 'shared/core/domain/schema';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectEveryoneRoomId } from 'shared/core/modules/room';
import { selectSchemaLockLookup, selectSchemaOrderedColumns } from 'shared/core/modules/schema';

/** Every room can get another name, but for the one that belongs to everybody. */
export function useRoomModularColumnContext(schemaId: string): ModularColumnsContext {
  const lockLookup = useSelector(selectSchemaLockLookup(schemaId));
  const columns = useSelector(selectSchemaOrderedColumns(schemaId));
  const context = useDefaultModularColumnContext(lockLookup, columns);
  const everyoneRoomId = useSelector(selectEveryoneRoomId(useSelector(selectCurrentPoolId)));
  return useMemo(() => {
    const titleKey = ZSchemaRemarkableColumns.ROOM_TITLE;
    const title = {
      ...context.columns[titleKey],
      // Replaces whatever check the default title column had; the column's other properties stay
      // as they were.
      editable: (_: unknown, roomId: string) => roomId !== everyoneRoomId,
    };
    return { ...context, columns: { ...context.columns, [titleKey]: title } };
  }, [context, everyoneRoomId]);
}
