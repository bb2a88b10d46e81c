/*
 * Turns the options of a select column into the items of a `ListEditor`, which does the showing
 * and choosing for single and multiple columns alike. The items keep the order that `orderOptions`
 * gives.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { getColorForSelectColumnOption, type SelectColumn, ZSchemaUtils } from 'shared/core/domain/schema';
import { EMPTY_LOCKED_RECORD_PLACEHOLDER } from '../helpers';
import type { ModularEditorProps } from '../types';
import { ListEditor } from './ListEditor';
import type { ListEditorItem } from './types';

/**
 * Without a colour there is no icon. With one, a multiple column gets a tag and a single one a
 * triangle.
 */
const getSelectPillIcon = ({ type }: SelectColumn, color: string | undefined) =>
  color ? (type === 'selectMultiple' ? 'tag-01-fill' : 'triangle-down-fill') : undefined;

const getItems = (column: SelectColumn): ListEditorItem[] =>
  ZSchemaUtils.orderOptions(column).map(([identifier, option]) => ({
    identifier,
    label: option.label,
    value: {
      pillColor: option.color,
      pillIcon: getSelectPillIcon(column, getColorForSelectColumnOption(column, option)),
    },
  }));

export function SelectEditor(props: ModularEditorProps<'selectSingle' | 'selectMultiple'>) {
  const { t } = useTranslation();
  const { column, editor } = props;
  // Kept while the column is the same, since the panel's search reuses its normalized labels only
  // for as long as `items` is the same array.
  const items = useMemo(() => getItems(column), [column]);
  return (
    <ListEditor
      {...props}
      items={items}
      iconName={ZSchemaUtils.getIcon(column)}
      placeholder={editor.sectionLockInfo.isLocked ? EMPTY_LOCKED_RECORD_PLACEHOLDER : t('modularity.select')}
      searchPlaceholder={t('search')}
    />
  );
}
