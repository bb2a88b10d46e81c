import { type ReactElement, startTransition, useEffect, useMemo, useRef, useState } from 'react';
import type { ScrollViewProps } from 'react-native';
import { LockedAnswersBanner } from 'shared/components/modular/lockedAnswersBanner';
import { executeCondition } from 'shared/core/domain/condition';
import { type ModularRecordProperties, ModularRecordUtils } from 'shared/core/domain/record';
import { type SchemaElement, ZSchemaUtils } from 'shared/core/domain/schema';
import { reuse } from 'shared/core/modules/poolMember';
import { useMeshContext } from 'shared/uiKit/hooks';
import { ModularDisplayExtendedRequirementsContext } from '../context';
import {
  ContextAwareSectionSeparator,
  ModularDetailsContextProvider,
  ScrollViewStickyElement,
  SectionSpacer,
  SeparatedEditors,
} from '../sections';
import { type ElementGroup, gatherElementsFromSection } from './gatherElementsFromSection';
import { SectionGroup } from './SectionGroup';
import type { ModularDetailsParameters } from './types';
import { type EditorElements, useEditorElements } from './useEditorElements';

type ModularDetails = {
  /** To be put around the scroll view. */
  ModularDetailsContextProvider: typeof ModularDetailsContextProvider;
  /** Children of the scroll view: for each group its header, then its content. */
  modularDetailsElements: readonly ReactElement[];
  scrollViewProps: Pick<ScrollViewProps, 'stickyHeaderIndices'>;
  /** Says above them all that the whole record is locked, where it is. */
  topElement: ReactElement | null;
};

/** The values as they were, wherever the back end has only sent them again. */
function useUnchangedProperties(recordProperties: ModularRecordProperties): ModularRecordProperties {
  const last = useRef(recordProperties);
  return useMemo(() => {
    last.current = reuse(last.current, recordProperties);
    return last.current;
  }, [recordProperties]);
}

/** About as many editors as two screens hold. */
const FIRST_IN_SIGHT = 16;

/**
 * Only what begins the record until that is on the screen. A phone needs seconds for hundreds of editors, and people
 * can begin to read and to write meanwhile.
 */
function useBeginningFirst(groups: readonly ElementGroup[]): readonly ElementGroup[] {
  const [isWhole, setWhole] = useState(false);
  useEffect(() => startTransition(() => setWhole(true)), []);
  return useMemo(() => {
    if (isWhole) return groups;
    let room = FIRST_IN_SIGHT;
    return groups.flatMap((group) => {
      const editorsKeys = group.editorsKeys.slice(0, Math.max(room, 0));
      room -= editorsKeys.length;
      return editorsKeys.length > 0 ? { ...group, editorsKeys } : [];
    });
  }, [groups, isWhole]);
}

function useElementGroups(
  { id, rootSection, recordProperties }: ModularDetailsParameters,
  editors: EditorElements,
): readonly ElementGroup[] {
  const getRoom = useMeshContext(ModularDisplayExtendedRequirementsContext, (context) => context.getRoomFromRecordId);
  return useMemo(() => {
    const room = getRoom(id);
    const isShown = ({ condition, elementType, key }: SchemaElement) =>
      (elementType === 'section' || editors.has(key)) &&
      (!condition || executeCondition(rootSection, { room }, {}, recordProperties, condition, 'folder'));
    return gatherElementsFromSection(rootSection, isShown);
  }, [getRoom, id, rootSection, recordProperties, editors]);
}

/** The details of one record, to be shown in a scroll view. */
export function useModularDetails(parameters: ModularDetailsParameters): ModularDetails {
  const { rootSection, offsetIndices = 0 } = parameters;
  const recordProperties = useUnchangedProperties(parameters.recordProperties);
  const source = { ...parameters, recordProperties };
  const editors = useEditorElements(source);
  const groups = useBeginningFirst(useElementGroups(source, editors));
  const sections = useMemo(() => ZSchemaUtils.getAllSections(rootSection), [rootSection]);
  const lockLookup = useMemo(() => ZSchemaUtils.computeSchemaLockLookup(rootSection), [rootSection]);

  return useMemo(() => {
    const getLockInfo = (sectionKey: string) =>
      ModularRecordUtils.getSectionLockInfoWithSchemaLockLookup(lockLookup, recordProperties, sectionKey);

    // Named by its section, and its place among the groups of that: whatever a condition puts in front of somebody who
    // is writing, the field stays where it is.
    const counts: Record<string, number> = {};
    const nameGroup = (group: ElementGroup): string => {
      const sectionKey = group.type === 'section' ? group.sectionKey : ZSchemaUtils.rootSectionKey;
      counts[sectionKey] = (counts[sectionKey] ?? 0) + 1;
      return `${sectionKey} ${counts[sectionKey]}`;
    };

    const renderGroup = (group: ElementGroup): readonly ReactElement[] => {
      const key = nameGroup(group);
      const children = group.editorsKeys.map((editorKey) => editors.get(editorKey));
      const section = group.type === 'section' ? sections[group.sectionKey] : undefined;
      if (!section) {
        return [
          <ScrollViewStickyElement key={`${key} header`} />,
          <SeparatedEditors key={key} footerComponent={<SectionSpacer />}>
            {children}
          </SeparatedEditors>,
        ];
      }
      return [
        <ScrollViewStickyElement key={`${key} header`}>
          <ContextAwareSectionSeparator sectionKey={section.key} label={section.name} color={section.color} />
        </ScrollViewStickyElement>,
        <SectionGroup key={key} section={section} lockInfo={getLockInfo(section.key)}>
          {children}
        </SectionGroup>,
      ];
    };

    const { isLocked, lockedBy, lockedAt } = getLockInfo(ZSchemaUtils.rootSectionKey);
    return {
      ModularDetailsContextProvider,
      modularDetailsElements: groups.flatMap(renderGroup),
      scrollViewProps:
        groups.length > 0 ? { stickyHeaderIndices: groups.map((group) => group.headerIndice + offsetIndices) } : {},
      topElement: isLocked ? <LockedAnswersBanner mode="plural" lockedBy={lockedBy} lockedAt={lockedAt} /> : null,
    };
  }, [groups, editors, sections, lockLookup, recordProperties, offsetIndices]);
}
