/*
 * Shows one contact with a button that invites them, and keeps the progress of that invitation in
 * the row itself. A press goes from 'not_invited' through 'sending_invite' to 'invited', or back
 * to the start if nothing was sent. The state goes when the row unmounts, so a row that is mounted
 * anew offers the invitation again.
 */
import { memo, useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Button, generateAvatarProps, PixelSize, Spacing, ZSelectionListItemDetailed } from 'shared/uiKit';
import type { Contact } from './contacts';
import type { InviteContact } from './useInviteContact';

/**
 * ContactList computes the scroll offsets from this number, so the row's style has to use it too.
 * A row of another height would put the later ones in the wrong place.
 */
export const CONTACT_ROW_HEIGHT = PixelSize.S48;

type ContactRowProps = { contact: Contact; onInvite: InviteContact };

/**
 * A row is skipped when the list renders again, provided that contact and onInvite are the same
 * objects as before.
 */
export const ContactRow = memo(function ContactRow({ contact, onInvite }: ContactRowProps) {
  const { t } = useTranslation();
  const [state, setState] = useState<'not_invited' | 'sending_invite' | 'invited'>('not_invited');
  const isThere = useRef(false);
  // Sending can outlast the row, for instance when the panel closes meanwhile. The flag is set in
  // the effect and not just initially, so it is right again if the effect is run a second time.
  useEffect(() => {
    isThere.current = true;
    return () => {
      isThere.current = false;
    };
  }, []);
  const { identifier, displayName, phoneNumber, thumbnailUri, initials } = contact;
  const details = phoneNumber.label ? t('phoneNumberWithLabel', { phoneNumber }) : phoneNumber.number;
  const isInvited = state === 'invited';

  const invite = async () => {
    setState('sending_invite');
    const isSent = await onInvite(contact);
    // A false result makes the button usable again, whereas 'invited' disables it.
    if (isThere.current) setState(isSent ? 'invited' : 'not_invited');
  };
  return (
    <View style={styles.row}>
      <View style={styles.person}>
        <ZSelectionListItemDetailed
          item={{
            identifier,
            label: displayName,
            value: { avatarProps: generateAvatarProps(thumbnailUri, initials), details },
          }}
        />
      </View>
      <Button
        size="SMALL"
        variant="SECONDARY"
        text={t(isInvited ? 'contacts.invited' : 'contacts.invite')}
        accessibilityLabel={`${t(isInvited ? 'contacts.invited' : 'contacts.invite')} ${displayName}`}
        loading={state === 'sending_invite'}
        disabled={isInvited}
        onPress={invite}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    height: CONTACT_ROW_HEIGHT,
    paddingRight: Spacing.S16,
  },
  person: { flex: 1 },
});
