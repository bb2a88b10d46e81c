/*
 * Puts together the profile panel: role and contact details at the top, settings and account
 * actions below, version and legal links at the foot. The hooks for the file cache and the account
 * deletion hold the progress of their work, and the buttons only mirror it. MyProfilePanel adds
 * the sliding frame, whose open state belongs to the caller.
 */
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, View } from 'react-native';
import { trackEvent } from 'shared/core/runtime/analytics';
import { getCurrentVersion } from 'shared/core/runtime/device';
import { ActionGroup, Button, SlidePanel, Spacing, styleObject, Text } from 'shared/uiKit';
import { useBooleanState, useMaxSafeAreaInsets } from 'shared/uiKit/hooks';
import { buildVersion } from './buildVersion';
import { ContactSupportSheet } from './ContactSupportSheet';
import { GallerySetting } from './GallerySetting';
import { LegalLinks } from './LegalLinks';
import { MyProfileDetails } from './MyProfileDetails';
import { MyRole } from './MyRole';
import { useAccountDeletion } from './useAccountDeletion';
import { useFileCache } from './useFileCache';

const SectionTitle = ({ children }: { children: string }) => (
  <Text size="H2" weight="bold" accessibilityRole="header">
    {children}
  </Text>
);

export function MyProfilePanelContent() {
  const { t } = useTranslation();
  // Set as paddingBottom below, this takes the place of the S16 that styles.content gives the
  // bottom edge; the two aren't added up.
  const { bottom } = useMaxSafeAreaInsets({ bottom: Spacing.S16 });
  const [isSupportOpen, openSupport, closeSupport] = useBooleanState();
  const { hasFiles, isClearing, clear } = useFileCache();
  // askToDelete only brings up the confirmation, so isDeleting stays false, and the button idle,
  // until the person has confirmed.
  const { isDeleting, askToDelete } = useAccountDeletion();

  // The details are read-only here. Whoever wants them changed is led to the support sheet, and
  // each tap is tracked even if nothing gets sent afterwards.
  const askForChange = () => {
    trackEvent({ eventName: 'Click On Modify Contact Info' });
    openSupport();
  };
  return (
    <ScrollView contentContainerStyle={[styles.content, { paddingBottom: bottom }]}>
      <View style={styles.section}>
        <SectionTitle>{t('myProfile.myDetails')}</SectionTitle>
        <MyRole />
        <MyProfileDetails />
        <Button variant="SECONDARY" text={t('myProfile.edit')} onPress={askForChange} />
      </View>
      <View style={styles.section}>
        <SectionTitle>{t('myProfile.settings')}</SectionTitle>
        <GallerySetting />
        <View style={styleObject.borderBottom} />
        <ActionGroup
          actions={[
            {
              text: t('clearFileCache'),
              icon: 'eraser',
              size: 'NORMAL',
              disabled: !hasFiles,
              loading: isClearing,
              onPress: clear,
            },
            {
              text: t('deleteMe.button'),
              icon: 'trash-03',
              size: 'NORMAL',
              destructive: true,
              loading: isDeleting,
              onPress: askToDelete,
            },
          ]}
        />
      </View>
      <View style={styles.footer}>
        <Text size="SMALL" color="FONT_LOW_EMPHASIS">
          {t('versionLabel', { appVersion: getCurrentVersion(), buildVersion })}
        </Text>
        <LegalLinks />
      </View>
      <ContactSupportSheet open={isSupportOpen} onClose={closeSupport} />
    </ScrollView>
  );
}

type MyProfilePanelProps = { open: boolean; onClose: () => void };

export function MyProfilePanel({ open, onClose }: MyProfilePanelProps) {
  const { t } = useTranslation();
  return (
    <SlidePanel
      name="MyProfile"
      title={t('menuMyProfile')}
      open={open}
      onClose={onClose}
      closeIcon="x-close"
      direction="up"
    >
      <MyProfilePanelContent />
    </SlidePanel>
  );
}

/**
 * On a tall screen the content grows to the full height, the footer takes what is left over, and
 * flex-end pushes the version and the links to the bottom. Once the sections need more than the
 * screen, nothing is left to share out and the footer simply follows them.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, gap: Spacing.S32, padding: Spacing.S16 },
  section: { gap: Spacing.S12 },
  footer: { flexGrow: 1, justifyContent: 'flex-end', alignItems: 'center', gap: Spacing.S8 },
});
