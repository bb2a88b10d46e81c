/*
 * Puts the notification preferences of a room into a sheet, which comes from the bottom on native
 * and is a popup on the web. The frame parts and the finished sheet come from the same sheet
 * object.
 */
import { useTranslation } from 'react-i18next';
import { Sheet } from 'shared/uiKit';
import { RoomNotificationPreferences, type RoomNotificationPreferencesProps } from './RoomNotificationPreferences';

const sheet = Sheet({ native: 'bottom', web: 'popup' });

/**
 * onChanged is taken out because the sheet fills it itself: a change closes the sheet just as its
 * header does.
 */
type NotificationSettingsProps = Omit<RoomNotificationPreferencesProps, 'onChanged'> & { onClose: () => void };

function NotificationSettings({ onClose, ...room }: NotificationSettingsProps) {
  const { t } = useTranslation();
  return (
    <sheet.Paper>
      <sheet.Header onClose={onClose}>{t('notifications.preferences')}</sheet.Header>
      <sheet.Content noPadding>
        <RoomNotificationPreferences {...room} onChanged={onClose} />
      </sheet.Content>
    </sheet.Paper>
  );
}

export const NotificationSheet = sheet.create(() => NotificationSettings);
