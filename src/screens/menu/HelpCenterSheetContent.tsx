/*
 * Lists two ways to get help in an action sheet: the help page, opened as a link, and the support
 * chat. Each handler records its event before it starts the opening, so a press counts even when
 * the opening fails.
 */
import { links } from 'platform/links';
import { useTranslation } from 'react-i18next';
import { intercom } from 'shared/core/modules/supportChat';
import { trackEvent } from 'shared/core/runtime/analytics';
import { SUPPORT_URL } from 'shared/core/runtime/buildSwitches';
import { ActionSheetContent, ActionSheetItem } from 'shared/uiKit';

/**
 * The constant's name is also the property name in both events, through the shorthand.
 */
const from_page = 'burger menu';

function openHelpCenter() {
  trackEvent({ eventName: 'Click On Help Center Button', from_page });
  links.open(SUPPORT_URL).catch(console.error);
}

function contactSupport() {
  trackEvent({ eventName: 'Click On Contact Support Button', from_page });
  intercom.openChat().catch(console.error);
}

export function HelpCenterSheetContent() {
  const { t } = useTranslation();
  return (
    <ActionSheetContent>
      <ActionSheetItem icon="help-circle" label={t('menuHelpCenter')} onClick={openHelpCenter} />
      <ActionSheetItem icon="message-circle-01" label={t('menuContactSupport')} onClick={contactSupport} />
    </ActionSheetContent>
  );
}
