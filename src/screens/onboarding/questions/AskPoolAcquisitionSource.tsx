/*
 * Asks how people heard of the product, saves the answer for the pool and tracks it. The form is
 * controlled from here: the chosen option and the free text are kept apart and joined only on
 * submit. The screen doesn't move on by itself after saving.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { AskPoolAcquisitionSourceForm, OTHER_ANSWER } from 'shared/components/workspace';
import { useTrackEventOnce } from 'shared/core/modules/tracking';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Button } from 'shared/uiKit';
import { OtherWorkspaceButton } from '../OtherWorkspaceButton';
import { createStepScreen, Question } from '../pieces';
import { CreatePoolStepperHeader } from '../stepper/CreatePoolStepperHeader';
import { usePoolAcquisitionSource } from './usePoolAnswer';

export function AskPoolAcquisitionSource() {
  const { t } = useTranslation();
  // The empty string means that nothing is chosen yet, which keeps the button disabled.
  const [selected, setSelected] = useState('');
  const [other, setOther] = useState('');
  const { isLoading, setPoolAcquisitionSource } = usePoolAcquisitionSource();
  useTrackEventOnce({ eventName: 'Onboarding Need To Select Acquisition Source' });

  const submit = () => {
    // With the other option chosen and 'a friend' typed, the answer is 'a friend'. With nothing
    // typed it is an empty string, which is sent as well.
    const acquisitionSource = selected === OTHER_ANSWER ? other : selected;
    // Not awaited, so the event below is tracked whether or not the saving succeeds.
    void setPoolAcquisitionSource(acquisitionSource);
    trackEvent({ eventName: 'Onboarding Selected Acquisition Source', acquisitionSource });
  };
  return (
    <Question
      title={t('poolAcquisitionSource.howDidYouKnowUs')}
      // Nobody has to say more than "other".
      footer={
        <>
          <Button text={t('next')} disabled={!selected} loading={isLoading} onPress={submit} />
          <OtherWorkspaceButton />
        </>
      }
    >
      <AskPoolAcquisitionSourceForm selected={selected} setSelected={setSelected} other={other} setOther={setOther} />
    </Question>
  );
}

export const AskPoolAcquisitionSourceScreen = createStepScreen(AskPoolAcquisitionSource, {
  header: () => <CreatePoolStepperHeader />,
});
