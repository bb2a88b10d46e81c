import { useMemo } from 'react';
import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition';

/** Those whose label holds the text, whatever its case and accents. */
export function useFilteredItems<Item extends { label: string }>(
  items: readonly Item[],
  filter: string,
): readonly Item[] {
  // Kept from one typed letter to the next: most of the work is in here.
  const labels = useMemo(() => items.map(({ label }) => normalizeTextForSearch(label)), [items]);
  return useMemo(() => {
    const wanted = normalizeSoughtText(filter);
    return wanted ? items.filter((_, index) => labels[index]?.includes(wanted)) : items;
  }, [items, labels, filter]);
}
