/*
 * Offers a single destructive entry in a sheet, which runs the caller's `clearLogs` when pressed.
 */
import { ActionSheetContent, ActionSheetItem } from 'shared/uiKit';

export const LogSheetContent = ({ clearLogs }: { clearLogs: () => void }) => (
  <ActionSheetContent>
    <ActionSheetItem destructive icon="archive" label="Clean logs" onClick={clearLogs} />
  </ActionSheetContent>
);
