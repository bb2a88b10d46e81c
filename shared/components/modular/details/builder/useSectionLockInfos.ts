import { useMemo, useRef } from 'react';
import type { ModularRecordProperties } from 'shared/core/domain/record';
import { type SchemaSection, type SectionLockInfo, ZSchemaUtils } from 'shared/core/domain/schema';
import { reuse } from 'shared/core/modules/poolMember';
import type { ModularColumnsContext } from '../context';

export type SectionLockInfos = Readonly<Record<string, SectionLockInfo | undefined>>;

/** By section key. What is still as it was stays the same object, and its editors are not drawn again. */
export function useSectionLockInfos(
  { getSectionLockInfoFromSectionKey }: ModularColumnsContext,
  rootSection: SchemaSection,
  recordProperties: ModularRecordProperties,
): SectionLockInfos {
  const last = useRef<SectionLockInfos>({});
  return useMemo(() => {
    const sections = [...ZSchemaUtils.iterateAllSections(rootSection)];
    const infos = sections.map(({ key }) => [key, getSectionLockInfoFromSectionKey?.(key, recordProperties)] as const);
    last.current = reuse(last.current, Object.fromEntries(infos) as SectionLockInfos);
    return last.current;
  }, [getSectionLockInfoFromSectionKey, rootSection, recordProperties]);
}
