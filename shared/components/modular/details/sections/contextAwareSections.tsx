/*
 * Connects a section's bar and its content to the collapse state that they share. A press on the
 * bar toggles the section's key, and the content with the same key opens or closes in turn. Both
 * need ModularDetailsContextProvider above them.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { MODULAR_LABEL_LIMIT } from 'shared/core/domain/constants';
import { textEllipsis } from 'shared/core/runtime/helpers';
import { Collapsible, highlightOnFocus, Icon, Pressable, Spacing, Text, ZColors } from 'shared/uiKit';
import { dimmedWhilePressed } from 'shared/uiKit/pressable';
import { useIsSectionOpen, useToggleSection } from './collapseState';

type SectionSeparatorProps = { sectionKey: string; label: string; color: string };

/** The bar above a section, which opens and closes it. */
export function ContextAwareSectionSeparator({ sectionKey, label, color }: SectionSeparatorProps) {
  const isOpen = useIsSectionOpen(sectionKey);
  const toggleSection = useToggleSection();
  // The bar has the section's own colour, so text and icons take theirs from it to stay readable.
  const textColor = ZColors.textColorFromBackgroundColor(color);
  // Screen readers get the whole label, while the text on the bar may be cut short.
  return (
    <Pressable
      id="highlight-focus"
      accessibilityLabel={label}
      aria-expanded={isOpen}
      onPress={() => toggleSection(sectionKey)}
      style={dimmedWhilePressed([styles.bar, { backgroundColor: color }])}
      {...highlightOnFocus}
    >
      <Icon name="distribute-spacing-vertical" color={textColor} />
      <Text color={textColor} style={styles.label}>
        {textEllipsis(label, MODULAR_LABEL_LIMIT.SECTION_LABEL)}
      </Text>
      <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} color={textColor} style={styles.chevron} />
    </Pressable>
  );
}

/**
 * The key has to be the one that the section's bar got, or the bar opens and closes nothing.
 */
type SectionCollapsibleProps = { sectionKey: string; children: ReactNode };

/** What the section's bar opens and closes. */
export const ContextAwareSectionCollapsible = ({ sectionKey, children }: SectionCollapsibleProps) => (
  <Collapsible open={useIsSectionOpen(sectionKey)}>{children}</Collapsible>
);

/**
 * The label takes all the room that is left, which keeps the chevron at the far end.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    paddingHorizontal: Spacing.S16,
    paddingVertical: Spacing.S12,
  },
  label: { flex: 1 },
  chevron: { marginRight: Spacing.S8 },
});
