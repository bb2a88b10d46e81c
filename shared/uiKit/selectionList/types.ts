import type { ComponentType } from 'react';
import type { IconProps } from '../icons';

export type SelectionListItem = {
  identifier: string;
  /** The only text that a filter searches. */
  label: string;
  disabled?: boolean;
  icon?: IconProps['name'];
  /** For the rows' own use. */
  value?: unknown;
};

export type SelectAllState = 'all' | 'none' | 'partial';

/** What a checker gets. Its `onPress` does what pressing the row does. */
export type CheckerProps =
  | {
      type: 'item';
      isMultiple: boolean;
      isSelected: boolean;
      item: SelectionListItem;
      disabled: boolean;
      onPress: () => void;
    }
  | { type: 'all'; selection: SelectAllState; onPress: () => void };

export type Checker = ComponentType<CheckerProps>;

/** Takes the new selection, the rows that it is about, and whether the press chose them. */
export type SetSelected = (selected: string[], changed: readonly SelectionListItem[], isSelecting: boolean) => void;
