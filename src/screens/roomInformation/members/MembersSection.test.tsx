import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { FormFrame, makeFormStore, makeMember } from 'shared/components/modular/details/testForm';
import type { Room } from 'shared/core/domain/room';
import { i18nReady } from 'shared/core/localisation/i18n';
import { setRoom, setRoomMembers } from 'shared/core/modules/room';
import { makeRoom } from 'shared/core/modules/room/testRooms';
import type { ConversationDetailsPanel } from 'src/screens/conversation/types';
import { MembersSection } from './MembersSection';

jest.mock('platform/analytics', () => ({ productAnalytics: { track: async () => {} } }));
/**
 * Jest lifts its mocks above the imports and lets their factories use outer variables only if the
 * names start with mock. The factory calls this only on render, when it has long been set.
 */
const mockDrawEditor = (onClose: () => void) => <Text onPress={onClose}>Leave the editor</Text>;
jest.mock('./EditMembersPanelContent', () => ({
  EditMembersPanelContent: ({ onClose }: { onClose: () => void }) => mockDrawEditor(onClose),
}));

/**
 * Shared by all tests. The exact counts in the last one hold because the tests before it close no
 * panel.
 */
const onPanelClose = jest.fn();
const metrics = { frame: { x: 0, y: 0, width: 390, height: 844 }, insets: { top: 0, left: 0, right: 0, bottom: 0 } };

// Returns the promise, so Jest waits for the texts before the first test.
beforeAll(() => i18nReady);

/** Keeps what is open, as the screen around the section does. */
function Information({ room }: { room: Room }) {
  const [openedPanel, setOpenedPanel] = useState<ConversationDetailsPanel>();
  return (
    <MembersSection
      room={room}
      portalHostname="default"
      openedPanel={openedPanel}
      setOpenedPanel={setOpenedPanel}
      onPanelClose={() => {
        onPanelClose();
        setOpenedPanel(undefined);
      }}
    />
  );
}

async function show(count: number, changes: Partial<Room> = {}) {
  const people = Array.from({ length: count }, (_, index) => [`m${index}`, makeMember(`Member ${index}`)] as const);
  // Ada is known to the store as the owner but isn't put into the room. With a count of 2 the room
  // has just m0 and m1, and the rows can be counted by names that start with 'Member '.
  const store = makeFormStore(Object.fromEntries([['ada', makeMember('Ada', 'owner')], ...people]));
  const room = makeRoom('site', { poolId: 'pool', ...changes });
  store.dispatch(setRoom({ room }));
  store.dispatch(setRoomMembers({ roomId: 'site', members: people.map(([userId]) => ({ userId, roomId: 'site' })) }));
  await render(
    <SafeAreaProvider initialMetrics={metrics}>
      <FormFrame store={store}>
        <Information room={room} />
      </FormFrame>
    </SafeAreaProvider>,
  );
}

// The two sides of the limit: 10 members all fit and need no button, while the eleventh is left
// out and brings the button.
test.each([
  [10, 10, false],
  [11, 10, true],
])('of %i members %i stand in the section', async (count, shown, hasMore) => {
  await show(count);
  expect(screen.getAllByText(/^Member /)).toHaveLength(shown);
  expect(screen.queryByText('seeAll') !== null).toBe(hasMore);
});

test('in the room of everybody there is nothing to edit', async () => {
  await show(2, { type: 'everyone' });
  expect(screen.queryByText('menuMembers')).toBeNull();
  expect(screen.queryByText('inviteNewMember')).toBeNull();
});

test('the editor gives way to the list from which it was opened, and else to the information', async () => {
  // Takes 11 members because the second half of the test needs the button that opens the full
  // list.
  await show(11);
  await fireEvent.press(screen.getByText('menuMembers'));
  await fireEvent.press(screen.getByText('Leave the editor'));
  // Opened from the section, the editor has no panel to return to, so closing it reaches the
  // parent.
  expect(onPanelClose).toHaveBeenCalledTimes(1);

  await fireEvent.press(screen.getByText('seeAll'));
  await fireEvent.press(screen.getByTestId('ide2e-members-edit'));
  await fireEvent.press(screen.getByText('Leave the editor'));
  // Still 1 from the first half: this time the editor went back to the list without telling the
  // parent that a panel closed.
  expect(onPanelClose).toHaveBeenCalledTimes(1);
  expect(screen.getByTestId('ide2e-members-edit')).toBeVisible();
});
