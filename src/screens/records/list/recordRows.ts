/*
 * Turns records that are already in order into the flat rows of a list, each row being either a
 * record or the title above the finished ones.
 */
import { type CardColumns, hasCardDescription } from 'shared/components/modular/card';
import { getModularFolderHighlighedCheckboxValue } from 'shared/core/domain/record';
import type { ModularFolder } from 'shared/core/domain/record/types';

type RecordRow = {
  readonly kind: 'record';
  readonly id: string;
  readonly isFinished: boolean;
  readonly hasDescription: boolean;
};
export type ModularFolderRow = RecordRow | { readonly kind: 'finished'; readonly count: number };

/**
 * The fixed key can't occur twice, as buildModularFolderRows adds at most one title row.
 */
export const getRowKey = (row: ModularFolderRow): string => (row.kind === 'record' ? row.id : 'finished');

/** Those that are still to be done, then those that are finished, which may be folded away under their title. */
export function buildModularFolderRows(
  ordered: readonly ModularFolder[],
  columns: CardColumns,
  isFinishedOpen: boolean,
): ModularFolderRow[] {
  const open: ModularFolderRow[] = [];
  const finished: ModularFolderRow[] = [];
  for (const record of ordered) {
    // A record without a highlighted value counts as open.
    const isFinished = getModularFolderHighlighedCheckboxValue(columns.highlighted, record)?.value === true;
    const hasDescription = hasCardDescription(record.properties, columns);
    (isFinished ? finished : open).push({ kind: 'record', id: record.id, isFinished, hasDescription });
  }
  // Without finished records there is no title either. Otherwise, with A and C finished and B
  // open, A, B, C becomes B, a title with count 2, and then A and C only if isFinishedOpen.
  if (finished.length === 0) return open;
  return [...open, { kind: 'finished', count: finished.length }, ...(isFinishedOpen ? finished : [])];
}
