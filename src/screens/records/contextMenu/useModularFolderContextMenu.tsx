import { type RefObject, useCallback, useRef, useState } from 'react';
import { useShareReport } from 'shared/components/modular/reports';
import { type ContextMenuSource, ModularFolderContextMenuSheet } from './ModularFolderContextMenuSheet';

/** What can be done with a record. The caller draws the element, and opens the menu for one record after another. */
export function useModularFolderContextMenu(roomId: string, schemaId: string, source: ContextMenuSource) {
  const [modularFolderId, setModularFolderId] = useState('');
  const anchorRef = useRef<unknown>(null);
  // They outlast the menu: the report is chosen when it has closed, and may be a while in coming.
  const { shareReport, shareReportElement } = useShareReport({ schemaId, modularFolderId, anchorRef });
  const { element, open } = ModularFolderContextMenuSheet.use({
    roomId,
    schemaId,
    source,
    onShareReport: shareReport,
  });
  const openContextMenu = useCallback(
    (id: string, anchor?: RefObject<unknown>) => {
      anchorRef.current = anchor?.current;
      setModularFolderId(id);
      open({ modularFolderId: id, anchor });
    },
    [open],
  );
  const contextMenu = (
    <>
      {element}
      {shareReportElement}
    </>
  );
  return { contextMenu, openContextMenu };
}
