/*
 * Asks how large the company behind the current workspace is, and sends the choice. The choice
 * stays in local state until the button is pressed. Then submit hands it to usePoolCompanySize,
 * tracks it and, for the sizes in the map, tells the attribution service too. The exported screen
 * puts the stepper header above the question.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { AskPoolCompanySizeForm } from 'shared/components/workspace';
import { appsFlyer } from 'shared/core/modules/attribution';
import { useTrackEventOnce } from 'shared/core/modules/tracking';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Button } from 'shared/uiKit';
import { OtherWorkspaceButton } from '../OtherWorkspaceButton';
import { createStepScreen, Question } from '../pieces';
import { CreatePoolStepperHeader } from '../stepper/CreatePoolStepperHeader';
import { usePoolCompanySize } from './usePoolAnswer';

/** The service takes no other names for them. Small companies are of no interest there. */
const attributionEvents = new Map([
  ['5-20', 'onboarding_selected_company_size_5_20'],
  ['>20', 'onboarding_selected_company_size_20_x'],
]);

export function AskPoolCompanySize() {
  const { t } = useTranslation();
  const [companySize, setCompanySize] = useState<string>();
  const { isLoading, setPoolCompanySize, poolId } = usePoolCompanySize();
  useTrackEventOnce({ eventName: 'Onboarding Need To Select Company Size' });

  const submit = () => {
    if (!companySize) return;
    // Not awaited: setPoolCompanySize catches its own failures, and isLoading shows on the button
    // meanwhile. The events below therefore go out without waiting to hear whether the answer
    // arrived.
    void setPoolCompanySize(companySize);
    trackEvent({ eventName: 'Onboarding Selected Company Size', companySize });
    // '5-20' finds its event name here. A size that is not in the map gives undefined, and nothing
    // is logged for it.
    const attributionEvent = attributionEvents.get(companySize);
    if (attributionEvent) appsFlyer.logEvent(attributionEvent, { poolId }).catch(console.error);
  };
  return (
    <Question
      title={t('poolCompanySize.whatIsYourCompanySize')}
      footer={
        <>
          <Button text={t('next')} disabled={!companySize} loading={isLoading} onPress={submit} />
          <OtherWorkspaceButton />
        </>
      }
    >
      <AskPoolCompanySizeForm selected={companySize} setSelected={setCompanySize} />
    </Question>
  );
}

export const AskPoolCompanySizeScreen = createStepScreen(AskPoolCompanySize, {
  header: () => <CreatePoolStepperHeader />,
});
