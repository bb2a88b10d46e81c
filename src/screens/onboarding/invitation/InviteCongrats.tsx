/*
 * Congratulates somebody who has joined through an invitation and then opens the workspace that it
 * led to. The invite state in the store drives both the message and the button. The button, the
 * header's cross and the back action share one acknowledgement, which switches the pool if there
 * is one to switch to and then resets the invite state. The screen itself doesn't navigate.
 */
import type { TFunction } from 'i18next';
import { type ReactNode, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { congratulationAnimation } from 'shared/assets/animations/congratulation';
import { AuthScreenWrapper, OnlyBackHeader, useOnBack } from 'shared/components/auth';
import { LottieManager } from 'shared/components/lottieManager';
import { type InviteState, selectInviteState, updateInviteState } from 'shared/core/modules/app';
import { PoolActions, PoolRoleType, selectPoolLocations } from 'shared/core/modules/pool';
import { Button, Spacing, Text } from 'shared/uiKit';
import { dismissNativeKeyboard } from 'shared/uiKit/hooks';
import type { ScreenRecord } from 'src/navigation';

/**
 * Each caller gets its own closure over the current invite state, so the header and the body can
 * use the hook separately and still act alike.
 */
export function useInviteCongrats() {
  const inviteState = useSelector(selectInviteState);
  const dispatch = useDispatch();
  // Until the locations are loaded the list is empty. The search below then finds nothing and the
  // fallback role is used.
  const locations = useSelector(selectPoolLocations) ?? [];
  const acknowledgeInviteCongrats = () => {
    // Only a joined invitation carries a pool to open. With another status, acknowledging just
    // resets the state.
    if (inviteState.status === 'joined') {
      const { poolId } = inviteState;
      const location = locations.find((known) => known.poolId === poolId);
      // The membership may not have arrived yet. It then corrects the role.
      dispatch(PoolActions.switchPool(location ?? { poolId, roleType: PoolRoleType.EXTERNAL }));
    }
    // After this the status is no longer 'joined', so a later acknowledgement doesn't switch the
    // pool again.
    dispatch(updateInviteState({ status: 'unknown' }));
  };
  return { inviteState, acknowledgeInviteCongrats };
}

/**
 * Joined with type 'pool' and poolName 'Acme' gives the text that names Acme. Joined with another
 * type gives the text without a team, and any other status, or no state at all, gives the text for
 * no invitation.
 */
export function getCongratsMessage(inviteState: InviteState | undefined, t: TFunction): string {
  if (inviteState?.status !== 'joined') return t('congratsScreenMobileWebNoInvitation');
  return inviteState.type === 'pool'
    ? t('congratsScreenByInvitation', { poolName: inviteState.poolName })
    : t('congratsScreenByInvitationNoTeam');
}

/**
 * A press beside the controls puts the keyboard away. With accessible left on, a screen reader
 * would take the whole container for one element and hide the children in it.
 */
export const CongratsContainer = ({ children }: { children: ReactNode }) => (
  <Pressable accessible={false} role="presentation" style={styles.container} onPress={dismissNativeKeyboard}>
    <LottieManager source={congratulationAnimation} initialSegment={[0, 53]} loop={false} style={styles.animation} />
    {children}
  </Pressable>
);

export function InviteCongrats() {
  const { t } = useTranslation();
  const { inviteState, acknowledgeInviteCongrats } = useInviteCongrats();
  const isJoined = inviteState.status === 'joined';
  // The invitation is forgotten at once, but the workspace that it led to may take a while to open.
  const joined = useRef(inviteState);
  // Keeps the last joined state for the message. Acknowledging sets the status to 'unknown', and
  // without the ref the text would change to the one for no invitation while the button is still
  // loading.
  if (isJoined) joined.current = inviteState;
  return (
    <CongratsContainer>
      <View style={styles.message}>
        <Text accessibilityRole="header" style={styles.centred}>
          {getCongratsMessage(joined.current, t)}
        </Text>
      </View>
      <Button text={t('congratsScreenContinueNative')} loading={!isJoined} onPress={acknowledgeInviteCongrats} />
    </CongratsContainer>
  );
}

function CongratsHeader() {
  const { acknowledgeInviteCongrats } = useInviteCongrats();
  return <OnlyBackHeader icon="x-close" goBack={acknowledgeInviteCongrats} />;
}

export const InviteCongratsScreen: ScreenRecord = {
  Component: function InviteCongratsRoute() {
    useOnBack(useInviteCongrats().acknowledgeInviteCongrats);
    return (
      <AuthScreenWrapper>
        <InviteCongrats />
      </AuthScreenWrapper>
    );
  },
  NavigationOptions: { header: () => <CongratsHeader /> },
};

const styles = StyleSheet.create({
  container: { flex: 1, gap: Spacing.S24 },
  animation: { width: '30%', alignSelf: 'center' },
  message: { flex: 1 },
  centred: { textAlign: 'center' },
});
