import type { RowOrder } from './contract';

/**
 * Browsers go by the order of the elements, which the list uses again for other rows as one scrolls. Each has its own
 * place on screen, wherever it stands among the others.
 */
export const rowOrder: RowOrder = {
  rowProps: { dataSet: { row: '' } },
  sortRows(list) {
    const rows = (list as unknown as HTMLElement | null)?.querySelectorAll('[data-row]') ?? [];
    const cells = Array.from(rows, ({ parentElement }) => parentElement as HTMLElement);
    const topOf = new Map(cells.map((cell) => [cell, cell.getBoundingClientRect().top]));
    const sorted = [...cells].sort((one, other) => (topOf.get(one) ?? 0) - (topOf.get(other) ?? 0));
    if (sorted.every((cell, at) => cell === cells[at])) return;
    // An element that is moved loses the focus.
    const fixedAt = Math.max(
      0,
      sorted.findIndex((cell) => cell.contains(document.activeElement)),
    );
    sorted[fixedAt]?.before(...sorted.slice(0, fixedAt));
    sorted[fixedAt]?.after(...sorted.slice(fixedAt + 1));
  },
};
