/*
 * Draws the questions and the wait of the creation flow. A question's step takes its values and
 * setters from the flow's context and passes them to a form, so it can be left and shown again
 * without losing an answer. Which step shows, and the button that leaves it, are decided in
 * useCreatePoolFlow. The steps differ in who scrolls: some are wrapped in Scrolling, others have a
 * list that scrolls itself.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, View } from 'react-native';
import { LottieManager } from 'shared/components/lottieManager';
import { LimitedTextInput, Spacing, Text } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { AskPoolCompanyIndustryForm, AskPoolCompanySizeForm, AskUserJobForm } from '../answers/forms';
import { WorkspaceNameInput } from '../name/WorkspaceNameInput';
import { CreatePoolFlowContext } from './CreatePoolFlowContext';
import { creationLoadingAnimation } from './creationLoadingAnimation';

export const CREATION_REASON_MAX_LENGTH = 400;
/**
 * Fifty characters short of the limit above, so the two should be changed together.
 */
export const CREATION_REASON_MAX_LENGTH_LABEL_THRESHOLD = 350;

/** For answers that may need more room than the keyboard leaves. */
const Scrolling = ({ children }: { children: ReactNode }) => (
  <ScrollView keyboardShouldPersistTaps="handled" showsVerticalScrollIndicator={false} bounces={false}>
    {children}
  </ScrollView>
);

/**
 * The field also reports whether the name can be used, which the flow needs for its button. submit
 * is for the keyboard's own button.
 */
export function TeamNameStep({ submit }: { submit: () => void }) {
  const { poolName, setPoolName, setIsSubmitPoolNameDisabled } = useMeshContext(CreatePoolFlowContext);
  return (
    <Scrolling>
      <WorkspaceNameInput
        name={poolName}
        setName={setPoolName}
        submit={submit}
        setIsSubmitDisabled={setIsSubmitPoolNameDisabled}
      />
    </Scrolling>
  );
}

/**
 * Not wrapped in Scrolling: in there the height would be unbounded, so LongForm's list would never
 * shrink to keep the field in sight.
 */
export function UserJobStep() {
  const { userJob, setUserJob, otherUserJob, setOtherUserJob } = useMeshContext(CreatePoolFlowContext);
  return <AskUserJobForm selected={userJob} setSelected={setUserJob} other={otherUserJob} setOther={setOtherUserJob} />;
}

/**
 * The form has no scrolling of its own, so the step supplies it.
 */
export function CompanyIndustryStep() {
  const answers = useMeshContext(CreatePoolFlowContext);
  return (
    <Scrolling>
      <AskPoolCompanyIndustryForm
        selected={answers.companyIndustry}
        setSelected={answers.setCompanyIndustry}
        other={answers.otherCompanyIndustry}
        setOther={answers.setOtherCompanyIndustry}
      />
    </Scrolling>
  );
}

/**
 * Unwrapped as well, since the list scrolls itself and takes its definite height from the panel.
 */
export function CompanySizeStep() {
  const { companySize, setCompanySize } = useMeshContext(CreatePoolFlowContext);
  return <AskPoolCompanySizeForm selected={companySize} setSelected={setCompanySize} />;
}

/**
 * A reason of spaces alone counts as an answer, because the context only checks that the text
 * isn't empty.
 */
export function CreationReasonStep() {
  const { t } = useTranslation();
  const { creationReason, setCreationReason } = useMeshContext(CreatePoolFlowContext);
  return (
    <Scrolling>
      <View style={styles.reason}>
        <Text color="FONT_LOW_EMPHASIS">{t('addPool.reason.subtitle')}</Text>
        <LimitedTextInput
          multiline
          accessibilityLabel={t('addPool.reason.placeholder')}
          value={creationReason}
          onChangeText={setCreationReason}
          maxLength={CREATION_REASON_MAX_LENGTH}
          maxLengthLabelThreshold={CREATION_REASON_MAX_LENGTH_LABEL_THRESHOLD}
        />
      </View>
    </Scrolling>
  );
}

/**
 * Offers no way on by itself: the flow replaces it once the loader reports success or failure.
 */
export function CreationLoadingStep() {
  const { t } = useTranslation();
  return (
    <View style={styles.loading}>
      <LottieManager loop autoPlay source={creationLoadingAnimation} style={styles.animation} />
      <Text size="H1" weight="bold" role="status" style={styles.centred}>
        {t('onboarding.loadingCreatePool')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  reason: { gap: Spacing.S12 },
  loading: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  animation: { width: 300, height: 300 },
  centred: { textAlign: 'center' },
});
