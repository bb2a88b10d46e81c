import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { NetworkBanner } from 'shared/components/networkBanner';
import { ActionFooter, Preloader, Spacing, Text, ZSelectionList } from 'shared/uiKit';
import { useRealtimeSchemaTemplates } from './useRealtimeSchemaTemplates';

type SelectChecklistTemplateProps = {
  /** The kind of records that they make. Without it those of all kinds are offered. */
  schemaId?: string;
  /** The ids of the chosen templates. */
  selected: readonly string[];
  onChange: (templateIds: readonly string[]) => void;
  /** Any number can be chosen. Otherwise one stays chosen until it's another one. */
  isMultiple?: boolean;
  /** Looked for in the names. It hides the others, and leaves them as chosen as they are. */
  filter?: string;
  /** Nothing can't be confirmed. */
  forceSelection?: boolean;
  onConfirm: () => void;
};

type TemplateListProps = Pick<
  SelectChecklistTemplateProps,
  'schemaId' | 'selected' | 'onChange' | 'isMultiple' | 'filter'
>;

function TemplateList({ schemaId, selected, onChange, isMultiple = false, filter }: TemplateListProps) {
  const { t } = useTranslation();
  const templates = useRealtimeSchemaTemplates()?.filter((one) => !schemaId || one.schemaId === schemaId);
  if (!templates) {
    return (
      <>
        <NetworkBanner />
        <Preloader absoluteFill transparent />
      </>
    );
  }
  if (templates.length === 0) return <Text style={styles.notice}>{t('noChecklistTemplates')}</Text>;
  return (
    <ZSelectionList
      id="select-checklist-template-list"
      leftIcon="check-done-01"
      isMultiple={isMultiple}
      labelFilter={filter}
      keyboardShouldPersistTaps="handled"
      items={templates.map(({ id, name }) => ({ identifier: id, label: name }))}
      selected={selected}
      setSelected={(next) => {
        // Somebody may have deleted one meanwhile.
        const existing = next.filter((chosenId) => templates.some(({ id }) => id === chosenId));
        if (isMultiple || existing.length > 0) onChange(existing);
      }}
    />
  );
}

/** The pool's checklist models, to be chosen and confirmed. */
export function SelectChecklistTemplate({ onConfirm, forceSelection = false, ...list }: SelectChecklistTemplateProps) {
  const { t } = useTranslation();
  const confirm = t('confirm');
  return (
    <View style={styles.fill}>
      <View style={styles.fill}>
        <TemplateList {...list} />
      </View>
      <ActionFooter
        actions={[
          {
            text: confirm,
            accessibilityLabel: confirm,
            disabled: forceSelection && list.selected.length === 0,
            onPress: onConfirm,
          },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  notice: { padding: Spacing.S24, textAlign: 'center' },
});
