/*
 * Draws the progress bar above the onboarding questions. CreatePoolStepperHeader works out from
 * the store which questions this user gets and where the current one stands among them, and
 * StepperHeader draws the result without knowing the store.
 */
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { selectNavigationSwitch } from 'shared/core/modules/app';
import { selectCurrentPool } from 'shared/core/modules/pool';
import { selectCurrentUserAuth, selectOnboardingState } from 'shared/core/modules/user';
import { type ColorValue, resolveColor, Spacing, Stepper } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { listQuestions } from './listQuestions';

type StepperHeaderProps = { backgroundColor: ColorValue; isVisible: boolean; steps: number; selected: number };

/**
 * The strip behind the top inset is drawn even when the bar is hidden, so the screen's content
 * keeps clear of the status bar.
 */
export function StepperHeader({ backgroundColor, isVisible, steps, selected }: StepperHeaderProps) {
  const { top } = useSafeAreaInsets();
  const surface = { backgroundColor: resolveColor(backgroundColor) };
  return (
    <>
      <View style={[surface, { height: top }]} />
      {isVisible && (
        <View style={[styles.bar, surface]}>
          <Stepper steps={steps} selected={selected} />
        </View>
      )}
    </>
  );
}

/** How far somebody has come with the questions about their new workspace. */
export function CreatePoolStepperHeader() {
  const creatorId = useSelector(selectCurrentPool)?.creatorId;
  const auth = useSelector(selectCurrentUserAuth);
  const onboarding = useSelector(selectOnboardingState);
  const question = useSelector(selectNavigationSwitch);
  // The address is asked only of the workspace's creator, and only once `auth` is known and holds
  // no email. For a newcomer this makes five questions instead of four. Until the onboarding state
  // is known, the user doesn't count as a newcomer.
  const questions = listQuestions({
    needsEmail: auth !== undefined && creatorId === auth.uid && !auth.email,
    isNewcomer: onboarding?.shouldShowConversationOnboardingButton ?? false,
  });
  // Positions count from 0. A question outside the list gives -1, as when somebody who is no
  // newcomer is asked for the company's industry.
  return (
    <StepperHeader
      backgroundColor="WHITE"
      isVisible={questions.length > 1}
      steps={questions.length}
      selected={questions.indexOf(question)}
    />
  );
}

const styles = StyleSheet.create({
  bar: { width: '100%', flexDirection: 'row', paddingHorizontal: Spacing.S16, paddingVertical: Spacing.S16 },
});
