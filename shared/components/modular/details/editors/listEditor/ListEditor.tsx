/*
 * Renders a field whose value is a list of identifiers: a card with the chosen items as pills, or
 * a labelled card where nothing is chosen. A press on either opens a sliding panel that gets the
 * same value and items, and what is submitted there goes out through the editor's `setValue`. The
 * card is derived from `editor.value` at each render, so it changes once the editor passes a new
 * value.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Pill } from 'shared/components/pills';
import { BaseActionCard, LabelledActionCard, SlidePanel, Spacing } from 'shared/uiKit';
import { ListEditorPanel } from './ListEditorPanel';
import type { ListEditorItem, ListEditorProps } from './types';

export const EMPTY_DISABLE_PLACEHOLDER = '-';

/**
 * The panel compares the stored choice by reference, so a fresh `[]` at each render would look
 * like a change and make it rebase for nothing.
 */
const nothing: readonly string[] = [];

const ChosenItems = ({ items }: { items: readonly ListEditorItem[] }) => (
  <View style={styles.pills}>
    {items.map(({ identifier, label, value }) => (
      <Pill key={identifier} size="medium" content={label} icon={value.pillIcon} iconColor={value.pillColor} />
    ))}
  </View>
);

/** Shows what is chosen, and opens the list of all that there is to choose from. */
export function ListEditor({
  editor,
  column,
  testID,
  items,
  placeholder,
  searchPlaceholder,
  iconName,
}: ListEditorProps) {
  const { label, disabled, setValue, context, sectionLockInfo } = editor;
  const value = editor.value ?? nothing;
  // Undefined until the first press. Later it's 'closed' rather than undefined, so the panel stays
  // mounted with `open` false instead of vanishing at once.
  const [panel, setPanel] = useState<'open' | 'closed'>();
  // The pills follow the order of `items`: with items a, b, c and the value ['c', 'a'] they show
  // a, then c. Identifiers without an item are dropped, and if none is left the placeholder
  // appears.
  const chosen = value.length > 0 ? items.filter(({ identifier }) => value.includes(identifier)) : [];
  const card = {
    id: `${testID}-${column.key}`,
    accessibilityLabel: label,
    accessibilityValue: chosen.map((item) => item.label).join(', '),
    disabled,
    onPress: () => setPanel('open'),
  };
  const close = () => setPanel('closed');
  return (
    <>
      {chosen.length > 0 ? (
        <BaseActionCard {...card}>
          <ChosenItems items={chosen} />
        </BaseActionCard>
      ) : (
        <LabelledActionCard
          {...card}
          iconName={iconName}
          label={disabled ? EMPTY_DISABLE_PLACEHOLDER : placeholder}
          color="FONT_LOW_EMPHASIS"
        />
      )}
      {/* Forms have hundreds of these, and few are ever opened. */}
      {panel && (
        <SlidePanel
          name="ListEditor"
          open={panel === 'open'}
          onClose={close}
          direction={context.slideDirection}
          portalHostname={context.portalHostname}
        >
          <ListEditorPanel
            column={column}
            value={value}
            items={items}
            label={label}
            placeholder={searchPlaceholder}
            disabled={disabled}
            sectionLockInfo={sectionLockInfo}
            testID={testID}
            setValue={(identifiers) => setValue?.(identifiers)}
            open={panel === 'open'}
            onClose={close}
          />
        </SlidePanel>
      )}
    </>
  );
}

const styles = StyleSheet.create({ pills: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.S8 } });
