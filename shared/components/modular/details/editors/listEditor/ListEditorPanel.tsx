/*
 * Lets somebody search a list and choose from it, working on a copy of the stored choice. In a
 * multiple list a tap changes only that copy, and the confirm button submits it; in a single list
 * the tap itself submits. Submitting and the button in the header both lead to `closeSoon`, which
 * delays `onClose`; from then on taps on items are ignored until `open` turns true again.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { LockedAnswersBanner } from 'shared/components/modular/lockedAnswersBanner';
import { constants } from 'shared/core/domain/constants';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { Button, Spacing, Text, useMaxSafeAreaInsets, ZSelectionList } from 'shared/uiKit';
import type { ModularEditorProps } from '../types';
import { SimpleSearchHeader as SearchHeader } from './searchHeaders';
import { rebaseSelection } from './selection';
import type { ListColumnType, ListEditorItem } from './types';
import { useFilteredItems } from './useFilteredItems';

type ListEditorPanelProps = Pick<ModularEditorProps<ListColumnType>, 'column' | 'testID'> & {
  /**
   * The stored choice, compared by reference: a new array counts as a change of it.
   */
  value: readonly string[];
  items: readonly ListEditorItem[];
  label: string;
  /** Of the search. */
  placeholder: string;
  disabled: boolean;
  sectionLockInfo: ModularEditorProps['editor']['sectionLockInfo'];
  /**
   * Gets the whole new choice, not the difference from the old one.
   */
  setValue: (identifiers: readonly string[]) => void;
  open: boolean;
  onClose: () => void;
};

/** What is chosen in the panel. It begins with the stored choice, and takes in what colleagues change of it. */
function useWorkingSelection(stored: readonly string[]) {
  // The stored choice is kept beside the selection, since only the older one can tell a tick made
  // here from one that was stored already.
  const [state, setState] = useState({ stored, selection: stored });
  let { selection } = state;
  if (stored !== state.stored) {
    // With a and b ticked here over a stored a, a new stored choice of a and c gives a, c, b. When
    // the panel's own submission comes back as the stored choice, the same identifiers stay
    // ticked.
    selection = rebaseSelection(selection, state.stored, stored);
    // React allows a component to set its own state while it renders, and renders it again before
    // anything outdated is shown. Remembering the new `stored` is what ends this: the next
    // comparison finds the same reference.
    setState({ stored, selection });
  }
  const setSelection = (next: readonly string[]) => setState({ stored, selection: next });
  return [selection, setSelection] as const;
}

export function ListEditorPanel(props: ListEditorPanelProps) {
  const { column, value, items, label, placeholder, disabled, sectionLockInfo, testID, setValue, open, onClose } =
    props;
  const { t } = useTranslation();
  const { bottom } = useMaxSafeAreaInsets({ bottom: Spacing.S16 });
  const [selection, setSelection] = useWorkingSelection(value);
  const [filter, setFilter] = useState('');
  const filteredItems = useFilteredItems(items, filter);
  const isMultiple = ZSchemaUtils.isMultiSelect(column);
  const { isLocked, lockedBy, lockedAt } = sectionLockInfo;

  // Until it's opened again: a busy phone takes taps for a moment after `onClose`.
  const isClosing = useRef(false);
  // A layout effect, so the block is lifted before the reopened panel is painted. It runs when
  // `open` changes, so another render during the closing doesn't let taps through.
  useLayoutEffect(() => {
    if (open) isClosing.current = false;
  }, [open]);

  /** So that people see what they have chosen. */
  function closeSoon(): void {
    // Set before the delay starts, so that taps on items are ignored during the delay as well as
    // after it.
    isClosing.current = true;
    setTimeout(onClose, constants.CONFIRMATION_TIME);
  }
  function submit(identifiers: readonly string[]): void {
    setValue(identifiers);
    closeSoon();
  }
  return (
    <View style={styles.panel}>
      <SearchHeader
        headerTitle={label}
        placeholder={placeholder}
        leftIcon={isMultiple ? 'x-close' : 'chevron-left'}
        onFilterSet={setFilter}
        onGoBackPress={closeSoon}
      />
      {filteredItems.length === 0 ? (
        <Text color="FONT_MEDIUM_EMPHASIS" style={styles.empty}>
          {t('emptyList')}
        </Text>
      ) : (
        <>
          {isLocked && <LockedAnswersBanner mode="singular" lockedBy={lockedBy} lockedAt={lockedAt} />}
          <ZSelectionList
            id={`${testID}-${column.key}-list`}
            items={filteredItems}
            isMultiple={isMultiple}
            selectAll
            disabled={disabled || isLocked}
            selected={selection}
            setSelected={(next, [changed], isSelecting) => {
              // The second tap of a hasty finger would take the choice back.
              if (isClosing.current) return;
              if (isMultiple) {
                // Nothing is stored yet: leaving through the header drops this change.
                setSelection(next);
              } else {
                // Several may be stored from when the column allowed that.
                const only = isSelecting && changed ? [changed.identifier] : [];
                // Ticking b where a and c are stored gives ['b'], and unticking gives an empty
                // choice. Setting it here shows the tick without waiting for the new `value`.
                setSelection(only);
                // Passes `only` itself, as `selection` still holds the old choice until the next
                // render.
                submit(only);
              }
            }}
            keyboardShouldPersistTaps="handled"
          />
          {isMultiple && !disabled && !isLocked && (
            <View style={[styles.footer, { paddingBottom: bottom }]}>
              <Button text={t('confirm')} style={styles.confirm} onPress={() => submit(selection)} />
            </View>
          )}
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1 },
  empty: { textAlign: 'center', padding: Spacing.S24 },
  footer: { paddingHorizontal: Spacing.S16, paddingTop: Spacing.S8 },
  confirm: { minHeight: 48 },
});
