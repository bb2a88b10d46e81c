import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { ColorStyle, DefaultLayoutHeader, HeaderIconButton, HeaderSide, Spacing, Stepper } from 'shared/uiKit';
import { type CreateRoomPanelEnum, createRoomPanelCount } from './steps';

/** How far the new room has come. */
export const CreateRoomStepper = ({ selected }: { selected: CreateRoomPanelEnum }) => (
  <View style={styles.stepper}>
    <Stepper steps={createRoomPanelCount} selected={selected} />
  </View>
);

type StepLayoutProps = {
  title: string;
  onClose: () => void;
  /** Without it, the step doesn't say where it stands. */
  step?: CreateRoomPanelEnum;
  children: ReactNode;
};

/** What all steps have in common: a title, the way out, and how far one has come. */
export function StepLayout({ title, onClose, step, children }: StepLayoutProps) {
  const { t } = useTranslation();
  return (
    <View style={styles.page}>
      <DefaultLayoutHeader
        headerTitle={title}
        headerLeft={
          <HeaderSide>
            <HeaderIconButton icon="x-close" accessibilityLabel={t('close')} onPress={onClose} />
          </HeaderSide>
        }
      />
      {step !== undefined && <CreateRoomStepper selected={step} />}
      <View style={styles.body}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  stepper: { flexDirection: 'row', padding: Spacing.S16 },
  body: { flex: 1 },
});
