import { useTranslation } from 'react-i18next';
import { Sheet } from 'shared/uiKit';
import { TextProcessor } from 'shared/uiKit/textProcessor';

/** What the company tells its people about the single sign-on. */
export const SsoHelpSheet = Sheet({ native: 'bottom', web: 'popup' })
  .create<{ helpText: string }>(({ Paper, Header, Content }) => {
    return function SsoHelp({ helpText, onClose }) {
      const { t } = useTranslation();
      return (
        <Paper>
          <Header onClose={onClose}>{t('sso.link.help')}</Header>
          <Content>
            <TextProcessor enableLinks enableMail enablePhone>
              {helpText}
            </TextProcessor>
          </Content>
        </Paper>
      );
    };
  })
  .withDefaults({ size: 'SMALL' });
