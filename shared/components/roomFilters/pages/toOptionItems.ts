import { type SelectColumn, ZSchemaUtils } from 'shared/core/domain/schema';
import type { SelectionListItem } from 'shared/uiKit';

/** What a column offers, in its order. A pool may have no such column. */
export const toOptionItems = (column: SelectColumn | undefined): readonly SelectionListItem[] =>
  column ? ZSchemaUtils.orderOptions(column).map(([identifier, { label }]) => ({ identifier, label })) : [];
