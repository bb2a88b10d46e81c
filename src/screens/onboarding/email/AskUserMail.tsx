/*
 * Asks for a mail address as a step of the onboarding. The hook holds the address and the state of
 * the request; the component binds them to the input and the button. The button and the keyboard's
 * return key both call submit, and a failure marks the input through hasError.
 */
import { useTranslation } from 'react-i18next';
import { AuthScreenContent, AuthScreenTitle } from 'shared/components/auth';
import { useTrackEventOnce } from 'shared/core/modules/tracking';
import { Button } from 'shared/uiKit';
import { ZInput } from 'shared/uiKit/zInput';
import { OtherWorkspaceButton } from '../OtherWorkspaceButton';
import { createStepScreen } from '../pieces';
import { CreatePoolStepperHeader } from '../stepper/CreatePoolStepperHeader';
import { useAskUserMail } from './useAskUserMail';

export function AskUserMail() {
  const { t } = useTranslation();
  // isBusy shows on the button alone. The input can still be edited meanwhile, but a running
  // request keeps the address it started with.
  const { mail, setMail, hasError, isBusy, submit } = useAskUserMail();
  // Counted once, however often typing renders the component again.
  useTrackEventOnce({ eventName: 'Onboarding Need To Enter Email' });
  return (
    <AuthScreenContent
      footer={
        <>
          <Button text={t('next')} loading={isBusy} onPress={() => submit()} />
          <OtherWorkspaceButton />
        </>
      }
    >
      <AuthScreenTitle subtitle={t('onboarding.whatsYourMailDescription')}>
        {t('onboarding.whatsYourMail')}
      </AuthScreenTitle>
      <ZInput
        label={t('email')}
        value={mail}
        onChangeText={setMail}
        error={hasError}
        autoFocus
        keyboardType="email-address"
        autoCapitalize="none"
        autoCorrect={false}
        textContentType="emailAddress"
        autoComplete="email"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => submit()}
      />
    </AuthScreenContent>
  );
}

export const AskUserMailScreen = createStepScreen(AskUserMail, { header: () => <CreatePoolStepperHeader /> });
