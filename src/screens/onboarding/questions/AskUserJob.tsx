/*
 * Asks for the user's job, either one from the list or one in their own words, and sends it
 * through useUserJob. Selection and typed text are two separate states, from which the job to send
 * is worked out on each render.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { AskUserJobForm, OTHER_USER_JOB_IDENTIFIER } from 'shared/components/workspace';
import { useTrackEventOnce } from 'shared/core/modules/tracking';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Button } from 'shared/uiKit';
import { OtherWorkspaceButton } from '../OtherWorkspaceButton';
import { createStepScreen, Question } from '../pieces';
import { CreatePoolStepperHeader } from '../stepper/CreatePoolStepperHeader';
import { useUserJob } from './useUserJob';

export function AskUserJob() {
  const { t } = useTranslation();
  const [selected, setSelected] = useState('');
  const [other, setOther] = useState('');
  const { loading, setUserJob } = useUserJob();
  useTrackEventOnce({ eventName: 'Onboarding Need To Select Job' });

  // Typed text counts only while the "other" entry is selected. After typing 'Zoo' and choosing a
  // listed job, the listed one is sent, yet 'Zoo' is still there on return. An empty job keeps the
  // button disabled.
  const job = selected === OTHER_USER_JOB_IDENTIFIER ? other : selected;
  const submit = () => {
    void setUserJob(job);
    trackEvent({ eventName: 'Onboarding Selected Job', job });
  };
  return (
    <Question
      title={t('userJob.whatIsYourJob')}
      footer={
        <>
          <Button text={t('next')} disabled={!job} loading={loading} onPress={submit} />
          <OtherWorkspaceButton onlyAsGuest />
        </>
      }
    >
      <AskUserJobForm selected={selected} setSelected={setSelected} other={other} setOther={setOther} />
    </Question>
  );
}

export const AskUserJobScreen = createStepScreen(AskUserJob, { header: () => <CreatePoolStepperHeader /> });
