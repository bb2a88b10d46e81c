/*
 * Draws the content that `useModularDetails` puts after the header of a section's group. However
 * many parts it has, it counts as one child of the scroll view, and the sticky header indices, two
 * for each group, rely on that.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { LockedAnswersBanner } from 'shared/components/modular/lockedAnswersBanner';
import { type SchemaSection, type SectionLockInfo, ZSchemaUtils } from 'shared/core/domain/schema';
import { Spacing } from 'shared/uiKit';
import { DetailsEditorDescription } from '../description';
import { ContextAwareSectionCollapsible, SectionSpacer, SeparatedEditors } from '../sections';

/**
 * `children` are the editors of one run only. A section that another one cuts in two is drawn
 * twice, with the same `section` and `lockInfo` but other editors.
 */
type SectionGroupProps = { section: SchemaSection; lockInfo: SectionLockInfo; children: ReactNode };

/** What is below the bar of a section: who locked it, what it's for, and the editors. */
export const SectionGroup = ({ section, lockInfo, children }: SectionGroupProps) => (
  <>
    {lockInfo.isLocked && (
      <LockedAnswersBanner mode="plural" lockedBy={lockInfo.lockedBy} lockedAt={lockInfo.lockedAt} />
    )}
    <ContextAwareSectionCollapsible sectionKey={section.key}>
      {!ZSchemaUtils.isDescriptionEmpty(section.description) && (
        <DetailsEditorDescription
          description={section.description}
          backgroundColor={section.color}
          style={styles.description}
        />
      )}
      <SeparatedEditors>{children}</SeparatedEditors>
    </ContextAwareSectionCollapsible>
    <SectionSpacer />
  </>
);

const styles = StyleSheet.create({
  description: { paddingHorizontal: Spacing.S16, paddingTop: Spacing.S8, paddingBottom: Spacing.S16 },
});
