/*
 * Gathers what is filled in for a new room and hands it over in one go. Values and chosen
 * templates live in the begun state, and the room's own record is only read for display. A submit
 * dispatches the record update first, then the templates, then calls `onSubmit`, and at the end
 * tracks which columns were filled.
 */
import { useMemo, useRef } from 'react';
import { useDispatch } from 'react-redux';
import type { ModularRecordChange } from 'shared/components/modular/details';
import { type ModularRecordProperties, type ModularRecordProperty, restoreProperties } from 'shared/core/domain/record';
import type { Room } from 'shared/core/domain/room';
import { type RoomSchema, ZSchemaRemarkableColumns, ZSchemaUtils } from 'shared/core/domain/schema';
import { isColumnValueNonEmpty } from 'shared/core/modules/modularFolder';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { getExistingRoomRecordField, updateRoomRecord } from 'shared/core/modules/room';
import { applySchemaTemplates } from 'shared/core/modules/schemaTemplate';
import { trackEvent } from 'shared/core/runtime/analytics';
import { useBegunState } from '../begunRoom';

/** Names the columns that were filled in, in the order in which they were first written. */
function nameFilledColumns(schema: RoomSchema, update: ModularRecordProperties): string[] {
  const columns = ZSchemaUtils.orderedColumns(schema.rootSection);
  // A filled key without a column in the root section counts as 'unknown' instead of being
  // dropped. One filled title, one emptied field and one such key give two names, so
  // `property_count` is 2.
  return Object.entries(update)
    .filter(([, property]) => isColumnValueNonEmpty(property))
    .map(([key]) => columns.find((column) => column.key === key)?.name ?? 'unknown');
}

/** Keeps what is written until all of it is confirmed. */
export function useDetailsForm(room: Room, schema: RoomSchema, onSubmit: () => void) {
  const dispatch = useDispatch();
  const [keptUpdate, setUpdate] = useBegunState('update', {});
  const update = useMemo(() => restoreProperties(keptUpdate), [keptUpdate]);
  const [schemaTemplateIds, setSchemaTemplateIds] = useBegunState('schemaTemplateIds', []);
  const { properties } = room.record;

  const isSubmitted = useRef(false);
  const submit = useEnsureOnline(() => {
    // A second tap, while the conversation slides in, would bring all checklists twice.
    if (isSubmitted.current) return;
    // A ref, unlike state, is changed at once, so a second call before the next render sees it
    // too. It is not set back: each mount submits once.
    isSubmitted.current = true;
    dispatch(updateRoomRecord({ roomId: room.id, update }));
    dispatch(applySchemaTemplates({ roomId: room.id, schemaTemplateIds }));
    onSubmit();
    const filled = nameFilledColumns(schema, update);
    trackEvent({
      eventName: 'Complete Information On Create Conversation',
      room_id: room.id,
      room_name: getExistingRoomRecordField(properties, ZSchemaRemarkableColumns.ROOM_TITLE, '') ?? '',
      properties: filled,
      property_count: filled.length,
    });
  }, [room, schema, update, schemaTemplateIds, onSubmit]);

  // `update` is spread last, so a value written here wins over the room's, even when it was
  // emptied here.
  return {
    /** What others change meanwhile shows too. */
    recordProperties: useMemo(() => ({ ...properties, ...update }), [properties, update]),
    // Builds on `before`, not on the rendered `update`, so that two changes in a row both stay. A
    // later value for the same column replaces the earlier one.
    updateRecord: ({ column, value }: ModularRecordChange) =>
      setUpdate((before) => ({ ...before, [column.key]: { columnType: column.type, value } as ModularRecordProperty })),
    schemaTemplateIds,
    setSchemaTemplateIds,
    submit,
  };
}
