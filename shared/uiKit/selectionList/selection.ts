import type { SelectAllState, SelectionListItem } from './types';

type Items = readonly SelectionListItem[];
type Selection = readonly string[];

/** The selection after a press on the item. Without a minimum, or with one of 0, all may be taken back. */
export function toggleItem(
  selected: Selection,
  { identifier }: SelectionListItem,
  { isMultiple, minSelection = 0 }: { isMultiple: boolean; minSelection?: number },
): string[] {
  if (!selected.includes(identifier)) return isMultiple ? [...selected, identifier] : [identifier];
  const mayLeave = minSelection === 0 || selected.length > minSelection;
  return mayLeave ? selected.filter((other) => other !== identifier) : [...selected];
}

/** Of the items in sight. One that is disabled is no reason not to call it all. */
export function getSelectAllState(visible: Items, selected: ReadonlySet<string>): SelectAllState {
  if (visible.every(({ identifier, disabled }) => disabled || selected.has(identifier))) return 'all';
  return visible.some(({ identifier, disabled }) => !disabled && selected.has(identifier)) ? 'partial' : 'none';
}

/** Whether nothing that may be chosen is: then pressing "select all" chooses, else it takes back. */
export const hasNoneSelected = (visible: Items, selected: ReadonlySet<string>): boolean =>
  !visible.some(({ identifier, disabled }) => !disabled && selected.has(identifier));

export function toggleAll(selected: Selection, visible: Items): string[] {
  const enabled = new Set(visible.filter(({ disabled }) => !disabled).map(({ identifier }) => identifier));
  return hasNoneSelected(visible, new Set(selected))
    ? [...new Set([...selected, ...enabled])]
    : selected.filter((identifier) => !enabled.has(identifier));
}
