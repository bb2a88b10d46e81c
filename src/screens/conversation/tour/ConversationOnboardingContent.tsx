/*
 * Runs the tour: each stage first points at an element of the conversation, then explains it. A
 * press on the background leads from pointing to explaining, and the button of the explanation
 * leads to the next stage or, after the last, to onClose. Skipping is possible at both steps and
 * goes to onSkip instead. The step is kept here, so a new mount starts from the beginning.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StatusBar, StyleSheet, View } from 'react-native';
import { useTrackEventOnce } from 'shared/core/modules/tracking';
import { Button, Spacing, Stepper } from 'shared/uiKit';
import { dismissNativeKeyboard, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { SlidingPage } from './pages';
import { BACKDROP_COLOR, ConversationOnboardingBackground } from './pointer';
import { stages } from './stages';

const lastStage = stages.length - 1;

type ConversationOnboardingContentProps = { roomId: string; onClose: () => void; onSkip: () => void };

export function ConversationOnboardingContent({ roomId, onClose, onSkip }: ConversationOnboardingContentProps) {
  const { t } = useTranslation();
  const { top, bottom } = useSafeAreaInsets();
  // Both values are in one state, so that a stage never shows with the other stage's step. The
  // path is 0 pointing, 0 explaining, 1 pointing, and so on.
  const [{ stage, isPointing }, setStep] = useState({ stage: 0, isPointing: true });
  useTrackEventOnce({ eventName: 'Start Conversation Onboarding', room_id: roomId });
  useEffect(dismissNativeKeyboard, []);
  // Without pointing, the background gets no pointer, and so has neither a hole nor a press target
  // that could call this again.
  const explain = () => setStep({ stage, isPointing: false });
  // A stage that is left keeps showing its explanation, as its index is no longer the current one,
  // so its content doesn't change while it slides out.
  const goOn = () => (stage === lastStage ? onClose() : setStep({ stage: stage + 1, isPointing: true }));
  return (
    <>
      <StatusBar backgroundColor={BACKDROP_COLOR} barStyle="light-content" />
      <ConversationOnboardingBackground pointer={isPointing ? stages[stage]?.pointer : undefined} onNext={explain} />
      <View style={[styles.page, { paddingTop: top + Spacing.S8, paddingBottom: bottom }]}>
        <View style={styles.progress}>
          <Stepper steps={stages.length} selected={stage} />
          <Button variant="QUATERNARY" size="SMALL" contentColor="WHITE" text={t('skip')} onPress={onSkip} />
        </View>
        <View style={styles.stages}>
          {stages.map(({ pointer, Pointer, Explanation }, index) => (
            <SlidingPage key={pointer.target} isCurrent={index === stage} isFirst={index === 0}>
              {index === stage && isPointing ? <Pointer /> : <Explanation onNext={goOn} />}
            </SlidingPage>
          ))}
        </View>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  page: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  progress: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S16,
    paddingHorizontal: Spacing.S16,
    pointerEvents: 'box-none',
  },
  stages: { flex: 1, pointerEvents: 'box-none' },
});
