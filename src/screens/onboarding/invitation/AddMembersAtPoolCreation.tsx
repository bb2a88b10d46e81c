/*
 * Lets the creator of a workspace invite contacts, with a header button that leads on to the
 * loader. Body and header are rendered apart from each other and share nothing but the route's
 * params. Once the contact list is mounted, the body writes showHide there, and the header options
 * read it back to decide whether to show the button. The pool id comes from the store and passes
 * down to the list, the invitation target and the analytics event.
 */
import { useCallback, useEffect, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { AuthScreenTitle } from 'shared/components/auth';
import {
  type InvitationTarget,
  type InviteContact,
  useContactList,
  useInviteContact,
} from 'shared/components/invitations';
import { appsFlyer } from 'shared/core/modules/attribution';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectCurrentUserId } from 'shared/core/modules/user';
import { Button, type ColorValue, DefaultLayoutHeader, HideWhenKeyboard, Spacing } from 'shared/uiKit';
import { type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';
import { createStepScreen } from '../pieces';

export type AddMembersAtPoolCreationParams = {
  /** Whether the way on is shown. The screen sets it itself. */
  showHide?: boolean;
};

/**
 * Wraps the shared invite function so that an attempt is also logged. The event goes out whatever
 * isSent says, but a rejection of inviteContact skips it and reaches the caller.
 */
function useInvite(target: InvitationTarget, poolId: string): InviteContact {
  const inviteContact = useInviteContact(target);
  return useCallback(
    async (contact) => {
      const isSent = await inviteContact(contact);
      // Not awaited, so slow or failing analytics neither delay the result nor change it.
      appsFlyer.logEvent('send_invitation', { poolId, type: 'sms' }).catch(console.error);
      return isSent;
    },
    [inviteContact, poolId],
  );
}

export function InviteCollaboratorsAtPoolCreation({ poolId }: { poolId: string }) {
  const { t } = useTranslation();
  // Memoised so that the target stays the same object for the same poolId. A new object on each
  // render would pass for a new target in the hooks that receive it.
  const target = useMemo<InvitationTarget>(() => ({ type: 'pool', poolId, source: 'onboarding_flow' }), [poolId]);
  const { contactList } = useContactList({
    onInviteContact: useInvite(target, poolId),
    invitationTargetParams: target,
  });
  const route = useRouteService<AddMembersAtPoolCreationParams>();
  // There is no dependency list, so this runs after each render. The check is what ends the cycle:
  // setParams can cause a render, and without the check that render would set the params again.
  useEffect(() => {
    if (!route.getParam('showHide')) route.setParams({ showHide: true });
  });
  return (
    <>
      <HideWhenKeyboard>
        <AuthScreenTitle subtitle={t('inviteCollaboratorsAtPoolCreation.subtitle')}>
          {t('inviteCollaboratorsAtPoolCreation.title')}
        </AuthScreenTitle>
      </HideWhenKeyboard>
      <View style={styles.wide}>{contactList}</View>
    </>
  );
}

/**
 * Without a user or a pool nothing is mounted, so showHide isn't set from here and the header
 * offers no way on.
 */
export function AddMembersAtPoolCreation({ poolId }: { poolId?: string }) {
  const userId = useSelector(selectCurrentUserId);
  return userId && poolId ? <InviteCollaboratorsAtPoolCreation poolId={poolId} /> : null;
}

type AddMembersAtPoolCreationHeaderProps = { backgroundColor: ColorValue; showHide?: boolean };

export function AddMembersAtPoolCreationHeader({ backgroundColor, showHide }: AddMembersAtPoolCreationHeaderProps) {
  const { t } = useTranslation();
  const navigation = useNavigationService();
  // Nobody comes back to the invitations: the next screen only waits.
  const goOn = () => navigation.replace('LoaderCreatingPool', { hasInvited: false });
  return (
    <DefaultLayoutHeader
      noDivider
      backgroundColor={backgroundColor}
      headerRight={showHide && <Button size="SMALL" variant="QUATERNARY" text={t('next')} onPress={goOn} />}
    />
  );
}

export const AddMembersAtPoolCreationScreen: ScreenRecord = createStepScreen(
  () => <AddMembersAtPoolCreation poolId={useSelector(selectCurrentPoolId)} />,
  ({ route }) => ({
    // The params may be undefined until the body has set them, hence the optional access. The
    // button is then left out.
    header: () => (
      <AddMembersAtPoolCreationHeader
        backgroundColor="WHITE"
        showHide={(route.params as AddMembersAtPoolCreationParams | undefined)?.showHide}
      />
    ),
  }),
);

const styles = StyleSheet.create({
  // The rows go to the edges of the screen.
  wide: { flex: 1, marginHorizontal: -Spacing.S16 },
});
