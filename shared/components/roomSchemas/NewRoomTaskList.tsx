/*
 * Lets checklist templates be searched and ticked for a new room. The ticks are kept in a draft
 * that starts from the parent's choice, and reach the parent when they are confirmed. The search
 * text narrows the list and is held apart from the draft.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { KeyboardAwareFrame } from 'shared/components/keyboardAwareScrollView';
import { SimpleSearchHeader } from 'shared/components/modular/details';
import { SelectChecklistTemplate } from 'shared/components/modular/templates';
import { ColorStyle } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';

type NewRoomTaskListProps = {
  /** The chosen ones. */
  schemaTemplateIds: readonly string[];
  /**
   * Receives the whole selection, which replaces the former one, and not just what was added.
   */
  onSubmit: (schemaTemplateIds: readonly string[]) => void;
  onClose: () => void;
};

/** Any number of the pool's checklists, to be searched by their names. What isn't confirmed is forgotten. */
export function NewRoomTaskList({ schemaTemplateIds, onSubmit, onClose }: NewRoomTaskListProps) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const [filter, setFilter] = useState('');
  // The prop gives the initial value alone; if it changes while the panel is mounted, the draft
  // stays as it is.
  const [selected, setSelected] = useState(schemaTemplateIds);
  return (
    <View style={styles.panel}>
      <SimpleSearchHeader
        headerTitle={t('tasksList')}
        placeholder={t('search')}
        onFilterSet={setFilter}
        onGoBackPress={onClose}
      />
      <KeyboardAwareFrame style={{ paddingBottom: bottom }}>
        <SelectChecklistTemplate
          isMultiple
          filter={filter}
          selected={selected}
          onChange={setSelected}
          onConfirm={() => {
            // The draft is handed over before closing, while going back from the header calls
            // onClose alone and so leaves the parent's choice as it was.
            onSubmit(selected);
            onClose();
          }}
        />
      </KeyboardAwareFrame>
    </View>
  );
}

const styles = StyleSheet.create({ panel: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
