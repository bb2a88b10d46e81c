import { useTranslation } from 'react-i18next';
import { withPermissionRequester } from 'shared/components/permissionRequester';
import type { NotificationFilter, RoomNotificationFilter } from 'shared/core/domain/room';
import { Spacing, ZSelectionList } from 'shared/uiKit';

type NotificationPreferencesProps = {
  type: 'pool' | 'room';
  poolNotificationFilter: NotificationFilter;
  /** The room's own setting. */
  option?: RoomNotificationFilter;
  onChange: (filter: NotificationFilter) => void;
  noPadding?: boolean;
};

const labels = {
  all: 'notifications.options.all',
  only_mentions: 'notifications.options.onlyMentions',
} as const satisfies Record<NotificationFilter, string>;
const filters = Object.keys(labels) as NotificationFilter[];

function FilterList({ type, poolNotificationFilter, option, onChange, noPadding }: NotificationPreferencesProps) {
  const { t } = useTranslation();
  const followsPool = type === 'pool' || option === undefined || option === 'inherit';
  return (
    <ZSelectionList
      disableScroll
      noPadding={noPadding}
      items={filters.map((identifier) => ({ identifier, label: t(labels[identifier]) }))}
      selected={[followsPool ? poolNotificationFilter : option]}
      setSelected={([chosen]) => {
        // Nothing is chosen when the selected row is tapped: that changes nothing.
        if (chosen) onChange(chosen as NotificationFilter);
      }}
    />
  );
}

/** Which messages may disturb people. There is nothing to choose until the phone lets notifications through at all. */
export const NotificationPreferences = withPermissionRequester(FilterList, 'notification', 'notification-preferences', {
  paddingHorizontal: Spacing.S16,
});
