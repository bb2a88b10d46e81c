import { useIsFocused } from '@react-navigation/native';
import { StyleSheet } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { AppStateActions, selectShouldShowConversationOnboarding } from 'shared/core/modules/app';
import { UserActions } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import { AbsoluteFillPortal, FadeIn } from 'shared/uiKit';
import { ConversationOnboardingContent } from './ConversationOnboardingContent';

/** Leads newcomers around an open conversation, over the whole screen. */
export function ConversationOnboarding({ roomId }: { roomId: string }) {
  const dispatch = useDispatch();
  const isWanted = useSelector(selectShouldShowConversationOnboarding);
  // A notification may lead elsewhere while the conversation stays open underneath.
  const isFocused = useIsFocused();
  const end = (isSkipped: boolean) => {
    // Whoever has only skipped it is still invited.
    if (!isSkipped) dispatch(UserActions.acknowledgeConversationOnboarding());
    dispatch(AppStateActions.showConversationOnboarding(false));
    trackEvent({ eventName: 'End Conversation Onboarding', room_id: roomId, skipped_at_intro: isSkipped });
  };
  return (
    <AbsoluteFillPortal>
      <FadeIn visible={isWanted && isFocused} style={styles.fill}>
        <ConversationOnboardingContent roomId={roomId} onClose={() => end(false)} onSkip={() => end(true)} />
      </FadeIn>
    </AbsoluteFillPortal>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
