/*
 * Asks whether captions go along with the media and hands the answer to onSubmit as a boolean. The
 * list reports each choice through a callback, the panel keeps the latest one in its state, and
 * the send button reads it from there. Nothing is forwarded here: the caller does that, and says
 * through isSubmitting when the button has to show that it is busy.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { ActionFooter, DefaultLayoutHeader, HeaderIconButton, HeaderSide, Spacing } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { ZSelectionListUncontrolled } from 'shared/uiKit/selectionList';

/**
 * The keys identify the rows and the values are translation keys. The rows appear in the order of
 * these entries.
 */
const labels = {
  preserveCaptions: 'preserveMediaCaptions',
  dontPreserveCaptions: 'dontPreserveMediaCaptions',
} as const;
type Choice = keyof typeof labels;

type SelectPreserveCaptionsProps = {
  setShouldPreserveCaption: (shouldPreserve: boolean) => void;
  defaultState: boolean;
};

export function SelectPreserveCaptions({ setShouldPreserveCaption, defaultState }: SelectPreserveCaptionsProps) {
  const { t } = useTranslation();
  // Typed as a Choice, so that renaming the key in labels fails to compile here instead of quietly
  // turning every answer into false.
  const preserve: Choice = 'preserveCaptions';
  return (
    <ZSelectionListUncontrolled
      disableScroll
      minSelection={1}
      items={Object.entries(labels).map(([identifier, label]) => ({ identifier, label: t(label) }))}
      defaultValue={defaultState ? preserve : 'dontPreserveCaptions'}
      onSelect={([choice]) => setShouldPreserveCaption(choice === preserve)}
    />
  );
}

type SelectPreserveCaptionsPanelProps = {
  isSubmitting: boolean;
  onSubmit: (preserveCaptions: boolean) => void;
  onClose: () => void;
};

/** Whether photos and films go on with what was written below them. */
export function SelectPreserveCaptionsPanel({ isSubmitting, onSubmit, onClose }: SelectPreserveCaptionsPanelProps) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  // Has to agree with the defaultState given to the list below. Whoever presses send without
  // touching the list submits this value, so a different start would send something other than the
  // ticked row.
  const [shouldPreserve, setShouldPreserve] = useState(true);
  return (
    <View style={styles.panel}>
      <DefaultLayoutHeader
        headerTitle={t('mediaCaptions')}
        headerLeft={
          <HeaderSide>
            <HeaderIconButton icon="chevron-left" accessibilityLabel={t('close')} onPress={onClose} />
          </HeaderSide>
        }
      />
      <View style={styles.choices}>
        <SelectPreserveCaptions defaultState setShouldPreserveCaption={setShouldPreserve} />
      </View>
      <View style={{ paddingBottom: bottom }}>
        <ActionFooter
          actions={[
            {
              text: t('send'),
              icon: 'send-03-fill',
              loading: isSubmitting,
              onPress: () => onSubmit(shouldPreserve),
            },
          ]}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1 },
  choices: { flex: 1, paddingTop: Spacing.S8 },
});
