import dayjs from 'dayjs';
import { type SchemaColumn, ZSchemaUtils } from 'shared/core/domain/schema';

/** What an editor without a value shows in a locked section, where it can't ask for one. */
export const EMPTY_LOCKED_RECORD_PLACEHOLDER = '-';

export const formatDateCell = (value: Date | null | undefined, displayTime?: boolean): string | undefined =>
  value ? dayjs(value).format(displayTime ? 'L LT' : 'L') : undefined;

export const modularColumnIsUpdateable = (column: SchemaColumn): boolean => !ZSchemaUtils.isReadOnlyColumn(column);
