import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Pressable, Spacing, Text } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { WebViewPanel } from './WebViewPanel';

/** The keys of the titles, and of the addresses, which differ from language to language. */
const privacyPolicy = { title: 'privacyPolicy', address: 'confidentialityLink' } as const;
const terms = { title: 'termsAndConditions', address: 'cguLink' } as const;
type LegalPage = typeof privacyPolicy | typeof terms;

/** The rules of the service, opened within the app. */
export function LegalLinks() {
  const { t } = useTranslation();
  // The panel keeps its page while it leaves.
  const [page, setPage] = useState<LegalPage>(privacyPolicy);
  const [isOpen, open, close] = useBooleanState();
  const renderLink = (linked: LegalPage) => (
    <Pressable
      role="link"
      accessibilityLabel={t(linked.title)}
      hitSlop={Spacing.S12}
      onPress={() => {
        setPage(linked);
        open();
      }}
    >
      <Text size="SMALL" color="ACTION_CTA">
        {t(linked.title)}
      </Text>
    </Pressable>
  );
  return (
    <View style={styles.links}>
      {renderLink(privacyPolicy)}
      <Text size="SMALL" color="FONT_LOW_EMPHASIS">
        {' - '}
      </Text>
      {renderLink(terms)}
      <WebViewPanel name="Legals" title={t(page.title)} uri={t(page.address)} open={isOpen} onClose={close} />
    </View>
  );
}

const styles = StyleSheet.create({ links: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' } });
