/*
 * Builds the editors of a record into a map, from which `useModularDetails` takes them by column
 * key once it has grouped the columns. A column left out of the map gets no place in any group
 * either. Values, setters and lock states come from the neighbouring hooks, which keep functions
 * and objects the same where they can, as the map is rebuilt whenever one of its inputs changes.
 */
import { type ReactElement, useMemo } from 'react';
import { View } from 'react-native';
import { ZSchemaUtils } from 'shared/core/domain/schema';
import { GuardHooks } from 'shared/core/modules/actor';
import { useMeshContext } from 'shared/uiKit/hooks';
import { longColumn } from 'shared/uiKit/phone/longColumn';
import { EMPTY_COLUMN_CONTEXT, ModularDisplayExtendedRequirementsContext } from '../context';
import { EditorsUtils, ModularDetailsFactory } from '../editors';
import { readColumnValue } from './readColumnValue';
import type { ModularDetailsParameters } from './types';
import { useColumnSetters } from './useColumnSetters';
import { useSectionLockInfos } from './useSectionLockInfos';

/** By column key. */
export type EditorElements = ReadonlyMap<string, ReactElement>;

/** One editor for each column that has any. */
export function useEditorElements(source: ModularDetailsParameters): EditorElements {
  const { id, testId, rootSection, recordProperties, editorContext, columnsContext, attachmentContext } = source;
  const { disabled = false, shouldHideAutonumberedColumns = false } = source;
  const recordType = useMeshContext(ModularDisplayExtendedRequirementsContext, (context) => context.recordType);
  const mayListPoolMembers = GuardHooks.use('PoolMembers.listExternalPoolMembers');
  const getSetter = useColumnSetters(source);
  const getLockInfo = useSectionLockInfos(columnsContext, rootSection, recordProperties);
  // Taken out so that the map depends on `columns` alone, not on the identity of the whole context
  // object.
  const { columns } = columnsContext;

  return useMemo(() => {
    const elements = new Map<string, ReactElement>();
    const pairs = ZSchemaUtils.iterateColumnsWithParentSection(ZSchemaUtils.rootSectionKey, rootSection);
    for (const [sectionKey, column] of pairs) {
      const { key, type } = column;
      if (!EditorsUtils.editorExists(type)) continue;
      if (shouldHideAutonumberedColumns && type === 'automatedAutoIncrement') continue;
      const sectionLockInfo = getLockInfo(sectionKey, type);
      // One shared object for columns without a context: a new `{}` here would be a changed prop
      // at each rebuild.
      const columnContext = columns[key] ?? EMPTY_COLUMN_CONTEXT;
      // Editable unless the context says otherwise: a missing context, function or answer all give
      // true.
      const isEditable = columnContext.editable?.(recordProperties, id) ?? true;
      // The record's id is in the React key, so another record mounts new editors, and nothing
      // typed for the former one stays in them. The map itself goes by column key alone.
      elements.set(
        key,
        <View key={`${id} ${key}`} style={longColumn.element}>
          <ModularDetailsFactory
            recordId={id}
            testID={testId}
            tableColumn={column}
            value={readColumnValue(column, recordProperties)}
            updateRecord={getSetter(column)}
            // A locked section doesn't disable its editors: each shows in its own way that it's locked.
            disabled={
              disabled || (!isEditable && !sectionLockInfo.isLocked) || (type === 'user' && !mayListPoolMembers)
            }
            editorContext={editorContext}
            columnContext={columnContext}
            attachmentContext={attachmentContext}
            recordType={recordType}
            sectionLockInfo={sectionLockInfo}
          />
        </View>,
      );
    }
    return elements;
  }, [
    id,
    testId,
    rootSection,
    recordProperties,
    columns,
    getLockInfo,
    getSetter,
    disabled,
    mayListPoolMembers,
    shouldHideAutonumberedColumns,
    editorContext,
    attachmentContext,
    recordType,
  ]);
}
