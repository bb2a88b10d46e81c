import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { ActionFooter, Preloader, Spacing, Text, ZSelectionList } from 'shared/uiKit';
import { useRealtimeSchemaTemplates } from './useRealtimeSchemaTemplates';

type SelectChecklistTemplateProps = {
  /** The id of the chosen template. */
  selected?: string;
  onChange: (templateId: string) => void;
  onSelectTemplate: () => void;
};

function TemplateList({ selected, onChange }: Omit<SelectChecklistTemplateProps, 'onSelectTemplate'>) {
  const { t } = useTranslation();
  const templates = useRealtimeSchemaTemplates();
  if (!templates) return <Preloader absoluteFill transparent />;
  if (templates.length === 0) return <Text style={styles.notice}>{t('noChecklistTemplates')}</Text>;
  return (
    <ZSelectionList
      id="select-checklist-template-list"
      leftIcon="check-done-01"
      items={templates.map(({ id, name }) => ({ identifier: id, label: name }))}
      selected={selected === undefined ? [] : [selected]}
      // A second tap on the chosen one leaves it chosen.
      setSelected={([templateId]) => templateId !== undefined && onChange(templateId)}
    />
  );
}

/** The pool's checklist models, one of which can be chosen and confirmed. */
export function SelectChecklistTemplate({ onSelectTemplate, ...list }: SelectChecklistTemplateProps) {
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
            disabled: list.selected === undefined,
            onPress: onSelectTemplate,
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
