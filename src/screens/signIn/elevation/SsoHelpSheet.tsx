/*
 * Shows a provider's help text in a small sheet, at the bottom on native and as a popup on the
 * web.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { ColorStyle, Sheet, Spacing } from 'shared/uiKit';
import type { SheetControls } from 'shared/uiKit/sheet';
import { TextProcessor } from 'shared/uiKit/textProcessor';

type SsoHelpProps = { helpText: string };

const definition = Sheet({ native: 'bottom', web: 'popup' });
/**
 * These parts belong to the same definition that creates the sheet below, so content and container
 * agree on the form for each platform.
 */
const { Paper, Header, Content } = definition;

/**
 * The opener supplies helpText, while onClose comes with the sheet's own controls.
 */
function SsoHelp({ helpText, onClose }: SsoHelpProps & SheetControls) {
  const { t } = useTranslation();
  return (
    <Paper>
      <Header onClose={onClose}>{t('sso.link.help')}</Header>
      <Content>
        <View style={styles.text}>
          <TextProcessor enableLinks enableMail enablePhone linkStyle={styles.link}>
            {helpText}
          </TextProcessor>
        </View>
      </Content>
    </Paper>
  );
}

/** What the company tells its people about its single sign-on. */
export const SsoHelpSheet = definition.create<SsoHelpProps>(() => SsoHelp).withDefaults({ size: 'SMALL' });

const styles = StyleSheet.create({
  text: { paddingVertical: Spacing.S16 },
  link: { color: ColorStyle.ACTION_CTA },
});
