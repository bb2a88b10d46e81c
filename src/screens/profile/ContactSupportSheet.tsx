/*
 * Shows a sheet that explains how to get one's profile changed and offers a button to the support
 * chat. Whoever renders it owns the open state: the sheet only reports through onClose that it
 * should go.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { intercom } from 'shared/core/modules/supportChat';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Button, Icon, Sheet, Spacing, Text, Trans } from 'shared/uiKit';

export const ContactSupportSheetDefinition = Sheet({ native: 'bottom', web: 'popup' });
const { Host, Paper, Header, Content, Footer } = ContactSupportSheetDefinition;

/**
 * The click is tracked first, so it counts even if the chat doesn't open. A failure to open is
 * only logged, and the user sees no message from here. Nothing here closes the sheet either.
 */
function contactSupport() {
  trackEvent({ eventName: 'Click On Help Center Button', from_page: 'profile page' });
  intercom.openChat().catch(console.error);
}

/**
 * Draws the paper without its host, which ContactSupportSheet adds. Whoever uses the content alone
 * has to provide the host from the same definition.
 */
export function ContactSupportSheetContent({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation();
  // The translation marks the coloured part of its sentence with a tag named `blue`. The name
  // there and the key in `components` have to stay the same, or the colour is lost.
  return (
    <Paper>
      <Header onClose={onClose}>{t('myProfile.edit')}</Header>
      <Content>
        <View style={styles.content}>
          <Icon name="user-edit" size="XLARGE" />
          <Text weight="medium" style={styles.centred}>
            {t('contactSupportProfileEdition.wannaEditYourProfile')}
          </Text>
          <Text style={styles.centred}>
            <Trans
              i18nKey="contactSupportProfileEdition.contactSupport"
              components={{ blue: <Text color="BLUE_ZELFOR" /> }}
            />
          </Text>
        </View>
      </Content>
      <Footer>
        <Button text={t('menuContactSupport')} onPress={contactSupport} style={styles.button} />
      </Footer>
    </Paper>
  );
}

type ContactSupportSheetProps = { open: boolean; onClose: () => void };

/** People don't change their own name and addresses: they learn here who does it for them. */
export const ContactSupportSheet = ({ open, onClose }: ContactSupportSheetProps) => (
  <Host open={open} onClose={onClose}>
    <ContactSupportSheetContent onClose={onClose} />
  </Host>
);

const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: Spacing.S12, paddingVertical: Spacing.S8 },
  centred: { textAlign: 'center' },
  button: { flex: 1 },
});
