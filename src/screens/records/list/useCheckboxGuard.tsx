import { useCallback, useRef, useState } from 'react';
import { useSelector } from 'react-redux';
import { CheckboxGuard, type CheckboxGuardStrategy } from 'shared/components/modular/details';
import { ModularRecordUtils } from 'shared/core/domain/record';
import type { SchemaLockLookup } from 'shared/core/domain/schema';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectSchemaHighlightedColumn, selectSchemaLockLookup } from 'shared/core/modules/schema';
import { type CheckboxColumn, getStrategy } from './guardStrategy';

/** What is to be asked or said about the record's checkbox, as it is now. */
function useCheckboxGuardProps(lockLookup: SchemaLockLookup, column: CheckboxColumn | undefined, id?: string) {
  const properties = useSelector(ModularFolderSelectors.selectModularFolderProperties(id));
  const isChecked = useSelector(ModularFolderSelectors.selectModularFolderCompletedValue(id)) ?? false;
  if (!properties || !column) return undefined;
  const sectionLockInfo = ModularRecordUtils.getSectionLockInfoWithSchemaLockLookup(lockLookup, properties, column.key);
  const props = { sectionLockInfo, columnName: column.name };
  return { props, strategy: getStrategy(column, sectionLockInfo, isChecked), isChecked };
}

/** Stands between a press on a record's checkbox in the list and its value. */
export function useCheckboxGuard(schemaId: string, onConfirm: (id: string, value: boolean) => void) {
  const [focusedId, setFocusedId] = useState<string>();
  const lockLookup = useSelector(selectSchemaLockLookup(schemaId));
  const column = useSelector(selectSchemaHighlightedColumn(schemaId));
  const contents = useCheckboxGuardProps(lockLookup, column, focusedId);
  const close = useCallback(() => setFocusedId(undefined), []);

  const [asked, setAsked] = useState<CheckboxGuardStrategy>();
  if (contents?.strategy !== asked) {
    // Two people who have just finished the same work both check its box: the second answer would open it again.
    if (contents && asked) close();
    else setAsked(contents?.strategy);
  }
  // The sheet keeps its words while it closes.
  const last = useRef(contents);
  last.current = contents ?? last.current;

  const confirm = () => {
    if (!focusedId || !contents) return;
    close();
    onConfirm(focusedId, !contents.isChecked);
  };
  const checkboxGuard = last.current && (
    <CheckboxGuard {...last.current.props} strategy={contents?.strategy} onConfirm={confirm} onClose={close} />
  );
  return { checkboxGuard, openCheckboxGuard: setFocusedId };
}
