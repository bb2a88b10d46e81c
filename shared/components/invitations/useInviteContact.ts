/*
 * Has the backend send a text message to one contact, and reports the outcome both as an alert and
 * as a boolean. The tracking event is made from the target while rendering; the callback tracks
 * it, finds the region, sends, and turns a failure into a readable message.
 */
import { useCallback } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { Api } from 'shared/core/backend/api';
import { HttpError } from 'shared/core/backend/errors';
import { showError, showSuccess } from 'shared/core/modules/alert';
import { describeFailure } from 'shared/core/modules/apiCalls';
import { trackEvent } from 'shared/core/runtime/analytics';
import { getCarrierCountry } from 'shared/core/runtime/device';
import { type Contact, getInternationalPhoneNumber } from './contacts';
import { type InvitationTarget, useInviteCollaboratorsTrackingEvent } from './target';

/** Where most people write their numbers without prefix. */
const DEFAULT_REGION = 'FR';

/** Tells whether the invitation is on its way. */
export type InviteContact = (contact: Contact) => Promise<boolean>;

/** Gives the function that has a text message sent, which invites to the target. */
export function useInviteContact(invitationTarget: InvitationTarget): InviteContact {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const event = useInviteCollaboratorsTrackingEvent('invite_from_contacts', invitationTarget);
  // Stays the same only as long as the caller passes the same target object.
  return useCallback(
    async ({ phoneNumber }) => {
      // A number such as 0470 stays as it is, so the region has to go along with it.
      const recipientPhoneNumbers = [getInternationalPhoneNumber(phoneNumber.number)];
      // Before the sending, so refused attempts are tracked too.
      trackEvent(event);
      const regionCode = (await getCarrierCountry()) || DEFAULT_REGION;
      try {
        await Api.sendSmsInvites({ recipientPhoneNumbers, invitationTarget, regionCode });
      } catch (error) {
        // This code has a text of its own; describeFailure words the others.
        const isWrongNumber = HttpError.isHttpErrorWithCode(error, 'InvalidPhoneNumber');
        const message = isWrongNumber ? t('invalidPhoneNumberError') : describeFailure(t, error);
        dispatch(showError({ title: t('error'), message }));
        // The error ends here, so the caller learns of it from false and needs no catch.
        return false;
      }
      dispatch(showSuccess({ title: t('contacts.successfullyInvited') }));
      return true;
    },
    [event, invitationTarget, t, dispatch],
  );
}
