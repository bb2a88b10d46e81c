/*
 * Tells somebody who waits for a late invitation what is going on, under a spinner, with a button
 * to give up waiting. It navigates nowhere itself: RootStack puts it up and takes it away as the
 * invitation state changes.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import { AuthScreenWrapper } from 'shared/components/auth';
import { updateInviteState } from 'shared/core/modules/app';
import { Button, Preloader, Spacing, Text } from 'shared/uiKit';

/** An invitation that the network holds up. It goes on by itself, and people can go on without it. */
export function InvitationOnTheWay() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // With the status 'unknown', selectAwaitsInvitation in RootStack gives false, so the stack for
  // the person's own state can follow.
  const leave = () => dispatch(updateInviteState({ status: 'unknown' }));
  return (
    <AuthScreenWrapper hasNoHeader>
      <View style={styles.news} accessibilityLiveRegion="polite">
        <Preloader />
        <Text weight="bold" accessibilityRole="header" style={styles.centred}>
          {t('waitingForNetwork')}
        </Text>
        <Text style={styles.centred}>{t('invitationOnTheWay.message')}</Text>
      </View>
      <Button variant="QUATERNARY" text={t('invitationOnTheWay.leave')} onPress={leave} />
    </AuthScreenWrapper>
  );
}

const styles = StyleSheet.create({
  news: { flex: 1, justifyContent: 'center', gap: Spacing.S12 },
  centred: { textAlign: 'center' },
});
