/*
 * Renders a card that opens the conversation's onboarding while a flag in the user's onboarding
 * state is set, and nothing otherwise. A press only dispatches an action to the store.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { AppStateActions } from 'shared/core/modules/app';
import { selectOnboardingState } from 'shared/core/modules/user';
import { DetailedActionCard } from 'shared/uiKit';

/**
 * Undefined while there is no onboarding state, which the button treats like false.
 */
export const useShouldShowConversationOnboardingButton = (): boolean | undefined =>
  useSelector(selectOnboardingState)?.shouldShowConversationOnboardingButton;

/** Starts the tutorial of the conversation, for whoever hasn't taken it. */
export function StartOnboardingButton() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // Leaves only after all the hooks have run, since React needs the same hooks in the same order
  // each time.
  if (!useShouldShowConversationOnboardingButton()) return null;
  return (
    <DetailedActionCard
      title={t('startOnboarding.title')}
      subtitle={t('startOnboarding.subtitle')}
      titleColor="ACTION_CTA"
      icon="rocket-02-fill"
      iconColor="ORANGE_BASIC"
      onPress={() => dispatch(AppStateActions.showConversationOnboarding(true))}
    />
  );
}
