import { useMemo, useRef } from 'react';
import type { ModularRecordProperties } from 'shared/core/domain/record';
import {
  type SchemaSection,
  SECTION_LOCK_INFO_FALLBACK,
  type SectionLockInfo,
  type ZColumnType,
  ZSchemaUtils,
} from 'shared/core/domain/schema';
import { reuse } from 'shared/core/modules/poolMember';
import type { ModularColumnsContext } from '../context';

/** By section key. */
type SectionLockInfos = Readonly<Record<string, SectionLockInfo | undefined>>;

const withoutTitle = (info: SectionLockInfo | undefined) => info && { ...info, recordTitle: '' };

/**
 * Gives the state of the section that a column is in. What is still as it was stays the same object, and its editors
 * are not drawn again. Only checkboxes name the record: for all others its title may change.
 */
export function useSectionLockInfos(
  { getSectionLockInfoFromSectionKey }: ModularColumnsContext,
  rootSection: SchemaSection,
  recordProperties: ModularRecordProperties,
): (sectionKey: string, type: ZColumnType) => SectionLockInfo {
  const last = useRef<{ titled: SectionLockInfos; untitled: SectionLockInfos }>({ titled: {}, untitled: {} });
  return useMemo(() => {
    const titled: Record<string, SectionLockInfo | undefined> = {};
    const untitled: typeof titled = {};
    for (const { key } of ZSchemaUtils.iterateAllSections(rootSection)) {
      titled[key] = getSectionLockInfoFromSectionKey?.(key, recordProperties);
      untitled[key] = withoutTitle(titled[key]);
    }
    const infos = reuse(last.current, { titled, untitled });
    last.current = infos;
    return (sectionKey, type) =>
      infos[type === 'checkbox' ? 'titled' : 'untitled'][sectionKey] ?? SECTION_LOCK_INFO_FALLBACK;
  }, [getSectionLockInfoFromSectionKey, rootSection, recordProperties]);
}
