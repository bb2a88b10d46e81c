import { useCallback, useRef, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import { CheckboxGuard } from 'shared/components/modular/details';
import { ModularRecordUtils } from 'shared/core/domain/record';
import type { SchemaLockLookup } from 'shared/core/domain/schema';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectSchemaHighlightedColumn, selectSchemaLockLookup } from 'shared/core/modules/schema';
import { type CheckboxColumn, getStrategy } from './guardStrategy';

/** What is to be asked or said about the record's checkbox. It follows what colleagues change meanwhile. */
function useCheckboxGuardProps(lockLookup: SchemaLockLookup, column: CheckboxColumn | undefined, id?: string) {
  const properties = useSelector(ModularFolderSelectors.selectModularFolderProperties(id));
  const isChecked = useSelector(ModularFolderSelectors.selectModularFolderCompletedValue(id)) ?? false;
  if (!properties || !column) return undefined;
  const sectionLockInfo = ModularRecordUtils.getSectionLockInfoWithSchemaLockLookup(lockLookup, properties, column.key);
  return { strategy: getStrategy(column, sectionLockInfo, isChecked), sectionLockInfo, columnName: column.name };
}

/** Stands between a press on a record's checkbox in the list and its value. */
export function useCheckboxGuard(schemaId: string, onConfirm: (id: string, value: boolean) => void) {
  const { getState } = useStore();
  const [focusedId, setFocusedId] = useState<string>();
  const lockLookup = useSelector(selectSchemaLockLookup(schemaId));
  const column = useSelector(selectSchemaHighlightedColumn(schemaId));
  const contents = useCheckboxGuardProps(lockLookup, column, focusedId);
  // The sheet keeps its words while it closes.
  const last = useRef(contents);
  last.current = contents ?? last.current;

  const close = useCallback(() => setFocusedId(undefined), []);
  const confirm = () => {
    if (!focusedId) return;
    close();
    // The opposite of what it is now: the question has followed it, too.
    const isChecked = ModularFolderSelectors.selectModularFolderCompletedValue(focusedId)(getState() as never);
    onConfirm(focusedId, !isChecked);
  };
  const checkboxGuard = last.current && (
    <CheckboxGuard {...last.current} strategy={contents?.strategy} onConfirm={confirm} onClose={close} />
  );
  return { checkboxGuard, openCheckboxGuard: setFocusedId };
}
