import { useCallback, useRef, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import { CheckboxGuard } from 'shared/components/modular/details';
import { ModularRecordUtils } from 'shared/core/domain/record';
import type { SchemaLockLookup } from 'shared/core/domain/schema';
import { ModularFolderSelectors, type ModularFolderSlice } from 'shared/core/modules/modularFolder';
import { type SchemaSlice, selectSchemaHighlightedColumn, selectSchemaLockLookup } from 'shared/core/modules/schema';
import { type CheckboxColumn, getStrategy } from './guardStrategy';

type PressedBox = {
  /** Of its record. */
  id: string;
  /** When it was pressed. A colleague may check it before the answer, which is not to undo that. */
  isChecked: boolean;
};

/** What is to be asked or said about the record's checkbox. It follows the locks that colleagues set meanwhile. */
function useCheckboxGuardProps(lockLookup: SchemaLockLookup, column?: CheckboxColumn, pressed?: PressedBox) {
  const properties = useSelector(ModularFolderSelectors.selectModularFolderProperties(pressed?.id));
  if (!properties || !column || !pressed) return undefined;
  const sectionLockInfo = ModularRecordUtils.getSectionLockInfoWithSchemaLockLookup(lockLookup, properties, column.key);
  const strategy = getStrategy(column, sectionLockInfo, pressed.isChecked);
  return { strategy, sectionLockInfo, columnName: column.name };
}

/** Stands between a press on a record's checkbox in the list and its value. */
export function useCheckboxGuard(schemaId: string, onConfirm: (id: string, value: boolean) => void) {
  const { getState } = useStore<ModularFolderSlice & SchemaSlice>();
  const [pressed, setPressed] = useState<PressedBox>();
  const lockLookup = useSelector(selectSchemaLockLookup(schemaId));
  const column = useSelector(selectSchemaHighlightedColumn(schemaId));
  const contents = useCheckboxGuardProps(lockLookup, column, pressed);
  // The sheet keeps its words while it closes.
  const last = useRef(contents);
  last.current = contents ?? last.current;

  const openCheckboxGuard = useCallback(
    (id: string) => {
      const isChecked = ModularFolderSelectors.selectModularFolderCompletedValue(id)(getState()) ?? false;
      setPressed({ id, isChecked });
    },
    [getState],
  );
  const close = useCallback(() => setPressed(undefined), []);
  const confirm = () => {
    if (!pressed) return;
    close();
    onConfirm(pressed.id, !pressed.isChecked);
  };
  const checkboxGuard = last.current && (
    <CheckboxGuard {...last.current} isInList strategy={contents?.strategy} onConfirm={confirm} onClose={close} />
  );
  return { checkboxGuard, openCheckboxGuard };
}
