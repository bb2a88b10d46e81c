/*
 * Wraps a row's content in something pressable that also tells screen readers its role and state.
 * The item row gets its content and its checker from outside, and hands its item back when
 * pressed. The "select all" row draws its own label and shows a state of three values. Neither
 * keeps a selection: they show what they are given and report presses.
 */
import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { Pressable } from '../pressable';
import { Text } from '../text';
import { rowStyles } from './rowStyles';
import type { Checker, SelectAllState, SelectionListItem } from './types';

type CellProps = {
  item: SelectionListItem;
  /** Says what pressing the row does. The list looks it up: in each row it would take as long as the drawing. */
  pressLabel?: string;
  renderItem: (item: SelectionListItem) => ReactNode;
  renderChecker: Checker;
  isSelected: boolean;
  /**
   * Gets the item, so one function can serve all rows and needn't be made anew for each.
   */
  onPressHandler: (item: SelectionListItem) => void;
  isMultiple?: boolean;
  disabled?: boolean;
  showChecker?: boolean;
  noPadding?: boolean;
};

/**
 * `memo` compares props shallowly. When the selection changes, rows whose `isSelected` stays the
 * same aren't drawn again, provided that the item and the functions keep their identity. An inline
 * `renderItem` would undo this.
 */
export const ZSelectionListCell = memo(function ZSelectionListCell(props: CellProps) {
  // Renamed with a capital, since JSX takes a lower-case tag for a built-in element.
  const { item, pressLabel = '', renderItem, renderChecker: CellChecker, isSelected, onPressHandler } = props;
  const { isMultiple = false, showChecker = true, noPadding = false } = props;
  // Either the whole list or the single item can switch the row off, and the checker is given the
  // combined result.
  const disabled = Boolean(props.disabled || item.disabled);
  const onPress = () => onPressHandler(item);
  return (
    <Pressable
      role={isMultiple ? 'checkbox' : 'radio'}
      aria-checked={isSelected}
      accessibilityLabel={`${pressLabel} ${item.label}`.trim()}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [rowStyles.row, !noPadding && rowStyles.rowPadding, pressed && rowStyles.pressed]}
    >
      <View style={rowStyles.content}>{renderItem(item)}</View>
      {showChecker && (
        <CellChecker
          type="item"
          isMultiple={isMultiple}
          isSelected={isSelected}
          item={item}
          disabled={disabled}
          onPress={onPress}
        />
      )}
    </Pressable>
  );
});

type SelectAllRowProps = {
  selection: SelectAllState;
  onPress: () => void;
  renderChecker: Checker;
  disabled: boolean;
  noPadding: boolean;
};

/**
 * Screen readers know a partly checked box as "mixed", so `partial` is translated for
 * `aria-checked`.
 */
const checkedStates = { all: true, none: false, partial: 'mixed' } as const;

export const SelectAllRow = memo(function SelectAllRow(props: SelectAllRowProps) {
  const { selection, onPress, renderChecker: AllChecker, disabled, noPadding } = props;
  const { t } = useTranslation();
  return (
    <Pressable
      role="checkbox"
      aria-checked={checkedStates[selection]}
      accessibilityLabel={t('selectAll')}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [rowStyles.row, !noPadding && rowStyles.rowPadding, pressed && rowStyles.pressed]}
    >
      <View style={[rowStyles.line, !noPadding && rowStyles.linePadding]}>
        <Text numberOfLines={1} weight="bold" style={rowStyles.label}>
          {t('selectAll')}
        </Text>
      </View>
      <AllChecker type="all" selection={selection} onPress={onPress} />
    </Pressable>
  );
});
