/*
 * Slides up a list of forms and hands the chosen one to the caller. Whether the panel is open is
 * the caller's state, while the choice is kept inside the content. The type parameter lets
 * `onSubmit` receive the caller's own kind of form, with more fields than the two needed here.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { ActionFooter, SlidePanel, ZSelectionListUncontrolled } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';

type Form = { readonly id: string; readonly name: string };

type FormSelectionContentProps<Chosen extends Form> = {
  forms: readonly Chosen[];
  onSubmit: (form: Chosen) => void;
};

function FormSelectionContent<Chosen extends Form>({ forms, onSubmit }: FormSelectionContentProps<Chosen>) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  // Only the id is kept and looked up in the current list on each render. A renamed form is thus
  // submitted as it is now, and one that has gone disables the button.
  const [chosenId, setChosenId] = useState<string>();
  // It may have been unlinked meanwhile.
  const chosen = forms.find(({ id }) => id === chosenId);
  return (
    <View style={[styles.page, { paddingBottom: bottom }]}>
      <ZSelectionListUncontrolled
        items={forms.map((form) => ({ identifier: form.id, label: form.name }))}
        onSelect={([id]) => setChosenId(id)}
      />
      <ActionFooter
        actions={[{ text: t('fillThisForm'), disabled: !chosen, onPress: () => chosen && onSubmit(chosen) }]}
      />
    </View>
  );
}

/**
 * These three reach `SlidePanel` through the rest props, as would anything else added here.
 */
type FormSelectionPanelProps<Chosen extends Form> = FormSelectionContentProps<Chosen> & {
  name: string;
  open: boolean;
  onClose: () => void;
};

/** Lets people choose the form that they go on to fill out in its own app. */
export function FormSelectionPanel<Chosen extends Form>({
  forms,
  onSubmit,
  ...panel
}: FormSelectionPanelProps<Chosen>) {
  const { t } = useTranslation();
  return (
    <SlidePanel {...panel} direction="up" title={t('selectForm')} closeIcon="x-close">
      <FormSelectionContent forms={forms} onSubmit={onSubmit} />
    </SlidePanel>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
