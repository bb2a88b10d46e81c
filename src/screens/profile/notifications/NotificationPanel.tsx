/*
 * Lets people choose which notifications they get from the current pool. The chosen filter is read
 * from the store, and a change goes back there through usePoolNotificationFilter, so the
 * preferences show a new choice only when the store has it.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { NotificationPreferences, useSubscribedToUserPool } from 'shared/components/notificationPreferences';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectUserPoolNotificationFilter } from 'shared/core/modules/userPool';
import { SlidePanel, Spacing } from 'shared/uiKit';
import { usePoolNotificationFilter } from './usePoolNotificationFilter';

export function NotificationPanelContent() {
  // Hooks can't be skipped, so without a current pool they all run with a fallback id.
  const poolId = useSelector(selectCurrentPoolId) ?? '';
  useSubscribedToUserPool(poolId);
  const notificationFilter = useSelector(selectUserPoolNotificationFilter(poolId));
  // The source ends up in the tracked event and has no influence on the filter itself.
  const { changeNotificationFilter } = usePoolNotificationFilter({ poolId, source: 'menu' });
  return (
    <View style={styles.content}>
      <NotificationPreferences
        type="pool"
        poolNotificationFilter={notificationFilter}
        onChange={changeNotificationFilter}
      />
    </View>
  );
}

type NotificationPanelProps = { open: boolean; onClose: () => void };

export function NotificationPanel({ open, onClose }: NotificationPanelProps) {
  const { t } = useTranslation();
  return (
    <SlidePanel
      name="Notification"
      title={t('menuNotifications')}
      open={open}
      onClose={onClose}
      closeIcon="x-close"
      direction="up"
    >
      <NotificationPanelContent />
    </SlidePanel>
  );
}

const styles = StyleSheet.create({ content: { flex: 1, paddingTop: Spacing.S8 } });
