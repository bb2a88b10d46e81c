/*
 * Presses the radios of the list to check which filter shows as chosen and what a press reports.
 * The pool is kept at mentions only in these cases, so a row marked with anything else must have
 * got it from the option.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { RoomNotificationFilter } from 'shared/core/domain/room';
import { NotificationPreferences } from './NotificationPreferences';

// Hands the list back bare, so the radios render without any permission.
jest.mock('shared/components/permissionRequester', () => ({ withPermissionRequester: (List: unknown) => List }));

const onChange = jest.fn();
const choice = (name: string) => screen.getByRole('radio', { name: `select notifications.options.${name}` });

test.each<['pool' | 'room', RoomNotificationFilter | undefined, string, string]>([
  ['pool', 'all', 'onlyMentions', 'all'],
  ['room', 'inherit', 'onlyMentions', 'all'],
  ['room', 'all', 'all', 'onlyMentions'],
])('a %s that says "%s" shows %s where its pool has mentions only', async (type, option, chosen, other) => {
  // The cases share one mock, and calls left from the last one would fail the check that nothing
  // was reported.
  onChange.mockClear();
  await render(
    <NotificationPreferences type={type} poolNotificationFilter="only_mentions" option={option} onChange={onChange} />,
  );
  expect(choice(chosen)).toBeChecked();
  expect(choice(other)).not.toBeChecked();
  await fireEvent.press(choice(chosen));
  expect(onChange).not.toHaveBeenCalled();
  await fireEvent.press(choice(other));
  expect(onChange).toHaveBeenCalledWith(other === 'all' ? 'all' : 'only_mentions');
});
