/*
 * Keeps which records are chosen on a screen, and for what purpose. The provider owns both states
 * and puts them into a mesh context together with the operations that change them. Rows and
 * toolbars don't take the whole context: each hook picks one part of it through a selector. A
 * selection begins with onChangeSelectionType and ends with onFinish, and both empty the set.
 */
import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon, type IconName, PixelSize } from 'shared/uiKit';
import { createMeshContext, useMeshContext, useMeshContextSetup } from 'shared/uiKit/hooks';

/** Where panels open that belong to the selection. */
export const MODULAR_FOLDERS_SELECTION_PORTAL = 'ModularFoldersSelectionPortal';

/**
 * Shares the string type with real purposes, so no purpose may be called "none".
 */
const NOT_SELECTING = 'none';

type ModularFoldersSelection = {
  /** What records are chosen for, or "none". */
  selectionType: string;
  /** In the order in which they were chosen. */
  selectedIds: ReadonlySet<string>;
  onChangeSelectionType: (type: string) => void;
  onSelect: (id: string) => void;
  onSelectMultiple: (ids: readonly string[], select: boolean) => void;
  onFinish: () => void;
};

export const ModularFoldersSelectionContext = createMeshContext<ModularFoldersSelection>();

/**
 * One empty set for every reset: setting it again while nothing is chosen is no change for React.
 * It must never be altered in place.
 */
const nothing: ReadonlySet<string> = new Set();

/** Lets several records be chosen on the screen inside. */
export function ModularFoldersSelectionProvider({ children }: { children: ReactNode }) {
  const [selectionType, setSelectionType] = useState(NOT_SELECTING);
  const [selectedIds, setSelectedIds] = useState(nothing);
  // Built once. The operations use only state setters and updater functions, so they need no
  // dependencies and keep their identity for the components that select them.
  const operations = useMemo(() => {
    const onChangeSelectionType = (type: string) => {
      setSelectionType(type);
      // Records chosen for one purpose don't carry over to the next.
      setSelectedIds(nothing);
    };
    // Unlike onSelect this doesn't toggle. With a and b chosen, selecting b and c gives a, b, c,
    // where b keeps its place; deselecting ids that aren't chosen does nothing.
    const onSelectMultiple = (ids: readonly string[], select: boolean) =>
      setSelectedIds((before) => {
        if (select) return new Set([...before, ...ids]);
        const left = new Set(before);
        for (const id of ids) left.delete(id);
        return left;
      });
    // Toggles one record. Choosing again puts it last: from a, b a first press on a leaves b, a
    // second gives b, a.
    const onSelect = (id: string) =>
      setSelectedIds(
        (before) => new Set(before.has(id) ? [...before].filter((other) => other !== id) : [...before, id]),
      );
    return { onChangeSelectionType, onSelect, onSelectMultiple, onFinish: () => onChangeSelectionType(NOT_SELECTING) };
  }, []);
  const value = useMeshContextSetup({ selectionType, selectedIds, ...operations });
  return <ModularFoldersSelectionContext value={value}>{children}</ModularFoldersSelectionContext>;
}

export const useIsModularFoldersSelectionEnabled = () =>
  useMeshContext(ModularFoldersSelectionContext, ({ selectionType }) => selectionType !== NOT_SELECTING);

/**
 * The selector closes over the id, so it's kept until the id changes.
 */
export const useIsModularFolderSelected = (id: string) =>
  useMeshContext(
    ModularFoldersSelectionContext,
    useCallback(({ selectedIds }: ModularFoldersSelection) => selectedIds.has(id), [id]),
  );

export const useModularFoldersSelection = () =>
  useMeshContext(ModularFoldersSelectionContext, ({ selectedIds }) => selectedIds);

export const useOnSelectModularFolder = () =>
  useMeshContext(ModularFoldersSelectionContext, ({ onSelect }) => onSelect);

export const useOnSelectMultipleModularFolders = () =>
  useMeshContext(ModularFoldersSelectionContext, ({ onSelectMultiple }) => onSelectMultiple);

export const useOnChangeModularFoldersSelectionType = () =>
  useMeshContext(ModularFoldersSelectionContext, ({ onChangeSelectionType }) => onChangeSelectionType);

/** Of several records, some may be selected. */
export type SelectionState = boolean | 'partial';

/**
 * The keys are strings, since the checker turns true and false into text to look them up.
 */
const icons: Record<`${SelectionState}`, IconName> = {
  true: 'checkbox-on-fill',
  partial: 'checkbox-partial-fill',
  false: 'checkbox-off',
};

/**
 * "partial" is truthy and therefore gets the same colour as true.
 */
export const ModularFolderChecker = ({ isSelected }: { isSelected: SelectionState }) => (
  <View style={styles.checker}>
    <Icon name={icons[`${isSelected}`]} size="LARGE" color={isSelected ? 'ACTION_CTA' : 'FONT_LOW_EMPHASIS'} />
  </View>
);

const styles = StyleSheet.create({
  checker: { width: PixelSize.S48 + 2, alignItems: 'center', justifyContent: 'center' },
});
