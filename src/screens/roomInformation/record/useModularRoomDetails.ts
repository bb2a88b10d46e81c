import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { useModularDetails } from 'shared/components/modular/details';
import type { Room } from 'shared/core/domain/room';
import type { SchemaSection } from 'shared/core/domain/schema';
import { GuardHooks } from 'shared/core/modules/actor';
import { showInfo } from 'shared/core/modules/alert';
import { useNetwork } from 'shared/core/modules/networkGate';
import { useOnRoomCellupdate } from 'shared/core/modules/room';
import { useRoomModularColumnContext } from './useRoomModularColumnContext';

type RoomDetailsOptions = {
  /** Begins the ids by which automated tests find the editors. */
  id?: string;
  schemaId: string;
  room: Room;
  rootSection: SchemaSection;
  portalHostname: string;
  isStickyPanel: boolean;
  openedPanel?: string;
  onPanelClose: () => void;
  offsetIndices: number;
};

type CellUpdate = Parameters<ReturnType<typeof useOnRoomCellupdate>>[0][number];

/** Signatures belong to the records in a room: its own has none to keep. */
const dropSignature = () => {};

/** What is written without network leaves later, which nothing else on the screen would say. */
function useTellLater(): () => void {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { isOnline } = useNetwork();
  return () => {
    if (!isOnline) dispatch(showInfo({ title: t('shareExtensionNetworkError') }));
  };
}

/** The editors of a room's own record. What they write shows at once, and leaves as soon as there is a network. */
export function useModularRoomDetails(options: RoomDetailsOptions) {
  const { id, schemaId, room, rootSection, offsetIndices } = options;
  const { portalHostname, isStickyPanel, openedPanel, onPanelClose: onClose } = options;
  const roomId = room.id;
  const tellLater = useTellLater();
  const updateCells = useOnRoomCellupdate(
    room.poolId,
    useMemo(() => ({ [roomId]: room }), [roomId, room]),
  );
  const editorContext = useMemo(
    () => ({ portalHostname, roomId, isStickyPanel, openedPanel, onClose }),
    [portalHostname, roomId, isStickyPanel, openedPanel, onClose],
  );
  return useModularDetails({
    id: roomId,
    testId: id ?? `editor-${roomId}`,
    rootSection,
    recordProperties: room.record.properties,
    updateRecord(change) {
      tellLater();
      updateCells([change as CellUpdate]);
    },
    updateRecordSignature: dropSignature,
    editorContext,
    columnsContext: useRoomModularColumnContext(schemaId),
    disabled: !GuardHooks.use('Room.editRecord'),
    offsetIndices,
  });
}
