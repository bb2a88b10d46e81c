/*
 * Shows a person's name in a sheet and below it either a notice, for outsiders, or the rows with
 * phone and email and a button to call. The data comes in from above, and the sheet is closed
 * through `onClose`. Copying and its mark are left to one hook that both rows share.
 */
import { links } from 'platform/links';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { selectCurrentUserId } from 'shared/core/modules/user';
import type { UserContactInfos } from 'shared/core/modules/userContactInfos';
import { Button, Icon, Spacing, Text } from 'shared/uiKit';
import { UserContactInfoSheetDefinition } from './definition';
import { UserInfoRow } from './UserInfoRow';
import { useContactInfoCopyIcon } from './useContactInfoCopyIcon';

type UserContactInfoContentProps = {
  onClose: () => void;
  userContactInfos: UserContactInfos;
  /** No longer part of the workspace, where nobody can tell how to reach them. */
  isOutsider: boolean;
  /**
   * May be true while some contact infos are there already: these are shown all the same.
   */
  isLoading: boolean;
};

export function UserContactInfoContent({
  onClose,
  userContactInfos,
  isOutsider,
  isLoading,
}: UserContactInfoContentProps) {
  const { t } = useTranslation();
  return (
    <>
      <UserContactInfoSheetDefinition.Header onClose={onClose}>
        {t('userContactInfo.title')}
      </UserContactInfoSheetDefinition.Header>
      <View style={styles.content}>
        <Text size="TITLE" weight="bold">
          {userContactInfos.username}
        </Text>
        {isOutsider ? (
          <View style={styles.notice}>
            <Icon name="info-circle" />
            <Text style={styles.noticeText}>{t('userContactInfo.deletedUserText')}</Text>
          </View>
        ) : (
          <ContactRows {...userContactInfos} isLoading={isLoading} />
        )}
      </View>
    </>
  );
}

/**
 * A component of its own, so that its hooks run only for people whose contact infos are shown, and
 * not for outsiders.
 */
function ContactRows({ userId, phone, email, isLoading }: UserContactInfos & { isLoading: boolean }) {
  const { t } = useTranslation();
  const isOneself = useSelector(selectCurrentUserId) === userId;
  // One call for both rows: copying the email takes the mark away from the phone.
  const copy = useContactInfoCopyIcon({ email, phone });
  // Placeholders stand in both rows or in none. With a phone number there and no email yet, the
  // email row already says that it is empty, even while loading.
  const isUnknown = isLoading && !phone && !email;
  // Without a number the button is disabled, so this never opens `tel:undefined`. A failure is
  // only logged.
  const call = () => void links.open(`tel:${phone}`).catch(console.error);
  return (
    <>
      <View>
        <UserInfoRow
          iconName="phone"
          value={phone}
          onPress={copy.triggerPhoneCopy}
          renderCopyButton={copy.renderPhoneCopyIcon}
          isLoading={isUnknown}
        />
        <UserInfoRow
          iconName="mail-02"
          value={email}
          onPress={copy.triggerEmailCopy}
          renderCopyButton={copy.renderEmailCopyIcon}
          isLoading={isUnknown}
        />
      </View>
      {!isOneself && (
        <Button
          id="user-contatct-info-call-button"
          icon="phone"
          text={t('userContactInfo.call')}
          disabled={!phone}
          onPress={call}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: Spacing.S16, paddingBottom: Spacing.S16, gap: Spacing.S16 },
  notice: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S8 },
  noticeText: { flex: 1 },
});
