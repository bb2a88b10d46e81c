import { type ReactNode, useCallback } from 'react';
import { useSelector, useStore } from 'react-redux';
import { ModularRecordUtils } from 'shared/core/domain/record';
import type { Room } from 'shared/core/domain/room';
import { ZSchemaRemarkableColumns } from 'shared/core/domain/schema';
import { ModularFolderSelectors, type ModularFolderSlice } from 'shared/core/modules/modularFolder';
import { selectAllRooms } from 'shared/core/modules/room';
import { createMeshContext, useMeshContextSetup } from 'shared/uiKit/hooks';

/** Where a record is shown: one of a room's records, the room's own, or a form that nobody has filled in. */
export type ModularRecordType = 'modularFolder' | 'room' | 'formPreview';

export type ModularDisplayExtendedRequirements = {
  /** The room that a record is in, or whose own record it is. */
  getRoomFromRecordId: (recordId: string) => Room | undefined;
  getRoomNameFromRecordId: (recordId: string) => string | undefined;
  noCheckboxConfirmation: boolean;
  recordType: ModularRecordType;
};

export const ModularDisplayExtendedRequirementsContext = createMeshContext<ModularDisplayExtendedRequirements>();

type ProviderProps = Pick<ModularDisplayExtendedRequirements, 'recordType'> & {
  noCheckboxConfirmation?: boolean;
  children: ReactNode;
};

/** To be put around the editors of a record. */
export function ModularDisplayExtendedRequirementsProvider({
  recordType,
  noCheckboxConfirmation = false,
  children,
}: ProviderProps) {
  const { getState } = useStore<ModularFolderSlice>();
  const rooms: Readonly<Record<string, Room>> = useSelector(selectAllRooms);
  // A record made without network has its room, too.
  const getRoomFromRecordId = useCallback(
    (recordId: string): Room | undefined => {
      const roomId = ModularFolderSelectors.selectOfflineModularFolder(recordId)(getState())?.roomId;
      return rooms[recordId] ?? (roomId === undefined ? undefined : rooms[roomId]);
    },
    [rooms, getState],
  );
  const getRoomNameFromRecordId = useCallback(
    (recordId: string) =>
      ModularRecordUtils.getRecordField(
        getRoomFromRecordId(recordId)?.record,
        ZSchemaRemarkableColumns.ROOM_TITLE,
        ['shortText', 'automatedAutoIncrement'],
        undefined,
      ),
    [getRoomFromRecordId],
  );
  const value = useMeshContextSetup({
    getRoomFromRecordId,
    getRoomNameFromRecordId,
    noCheckboxConfirmation,
    recordType,
  });
  return (
    <ModularDisplayExtendedRequirementsContext value={value}>{children}</ModularDisplayExtendedRequirementsContext>
  );
}
