/*
 * Asks for the industry of the company, saves it for the pool and reports it to analytics. The
 * chosen option and the free text are kept apart, and the answer is derived from them on each
 * render. That one value decides whether the button is enabled, and it is also what gets saved and
 * tracked.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { AuthScreenContent, AuthScreenTitle } from 'shared/components/auth';
import { AskPoolCompanyIndustryForm, OTHER_COMPANY_INDUSTRY_IDENTIFIER } from 'shared/components/workspace';
import { appsFlyer } from 'shared/core/modules/attribution';
import { useTrackEventOnce } from 'shared/core/modules/tracking';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Button } from 'shared/uiKit';
import { OtherWorkspaceButton } from '../OtherWorkspaceButton';
import { createStepScreen } from '../pieces';
import { CreatePoolStepperHeader } from '../stepper/CreatePoolStepperHeader';
import { usePoolCompanyIndustry } from './usePoolAnswer';

export function AskPoolCompanyIndustry() {
  const { t } = useTranslation();
  const [selected, setSelected] = useState('');
  const [other, setOther] = useState('');
  const { isLoading, setPoolCompanyIndustry, poolId } = usePoolCompanyIndustry();
  useTrackEventOnce({ eventName: 'Onboarding Need To Select Company Industry' });

  const isOther = selected === OTHER_COMPANY_INDUSTRY_IDENTIFIER;
  // Choosing the other option and typing 'Bakery' gives 'Bakery'. As long as nothing is typed the
  // answer is empty and the button stays disabled, unlike in the question about the acquisition
  // source.
  const companyIndustry = isOther ? other : selected;
  const submit = () => {
    // The saving isn't awaited: the events go out even if it fails later.
    void setPoolCompanyIndustry(companyIndustry);
    trackEvent({ eventName: 'Onboarding Selected Company Industry', companyIndustry });
    // A typed answer isn't passed on to attribution, which gets only the form's own options.
    if (isOther) return;
    appsFlyer.logEvent('onboarding_selected_company_industry_btp', { poolId, companyIndustry }).catch(console.error);
  };
  return (
    <AuthScreenContent
      footer={
        <>
          <Button text={t('next')} disabled={!companyIndustry} loading={isLoading} onPress={submit} />
          <OtherWorkspaceButton />
        </>
      }
    >
      <AuthScreenTitle>{t('poolCompanyIndustry.whatIsYourCompanyIndustry')}</AuthScreenTitle>
      <AskPoolCompanyIndustryForm selected={selected} setSelected={setSelected} other={other} setOther={setOther} />
    </AuthScreenContent>
  );
}

export const AskPoolCompanyIndustryScreen = createStepScreen(AskPoolCompanyIndustry, {
  header: () => <CreatePoolStepperHeader />,
});
