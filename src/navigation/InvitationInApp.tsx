/*
 * Follows the invitation in the store while the app's own screens stay in place. A check or a
 * joining under way draws a transparent spinner over them; once the check counts as late, an info
 * message takes the spinner's place. An invalid invitation raises an alert, and closing that sets
 * the status back to 'unknown'.
 */
import { alerts } from 'platform/alerts';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { showInfo } from 'shared/core/modules/alert';
import { type InviteState, selectInviteState, updateInviteState } from 'shared/core/modules/app';
import { Preloader } from 'shared/uiKit';
import { useIsLate } from './useIsLate';

const underWay: readonly InviteState['status'][] = ['pending_check', 'valid'];

/** What becomes of an invitation that somebody has opened while they are in the app, where they go on meanwhile. */
export function InvitationInApp() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const invitation = useSelector(selectInviteState);
  const { status } = invitation;
  const isLate = useIsLate(invitation.status === 'pending_check' && !invitation.isAsked);
  useEffect(() => {
    if (isLate) dispatch(showInfo({ title: t('waitingForNetwork'), message: t('invitationOnTheWay.message') }));
  }, [t, dispatch, isLate]);
  useEffect(() => {
    if (status !== 'invalid') return;
    const forget = () => void dispatch(updateInviteState({ status: 'unknown' }));
    // Whatever `show` returns becomes the effect's cleanup, which React runs when the status
    // changes or the component goes.
    return alerts.show({
      title: t('verifyLinkInvalid'),
      message: t('verifyLinkInvalidText'),
      buttons: [{ text: t('verifyLinkInvalidClose'), style: 'cancel', onPress: forget }],
    });
  }, [t, dispatch, status]);
  return underWay.includes(status) && !isLate && <Preloader absoluteFill transparent />;
}
