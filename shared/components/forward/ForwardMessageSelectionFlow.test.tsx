/*
 * Runs the forwarding flow from the choice of a room to the dispatched action, and checks whether
 * captions go along. The store has the real message reducers beside slices that never change, plus
 * a reducer that logs actions. The helper open prepares the selection, renders the flow and
 * returns functions that read the forwards and fetches from that log.
 */
import { combineReducers, configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { actions, messageReducers } from 'shared/core/modules/message';
import { PortalHost, PortalProvider } from 'shared/uiKit';
import { ForwardMessageSelectionFlow } from '.';

jest.mock('platform/analytics', () => ({ productAnalytics: { track: jest.fn(async () => {}) } }));
/**
 * One press on "Office" chooses the room with the id office.
 */
const mockRoom = ({ handleSubmit }: { handleSubmit: (roomId: string) => void }) => (
  <Text onPress={() => handleSubmit('office')}>Office</Text>
);
// Jest hoists this call above the constants, so mockRoom is looked up only when the component
// renders.
jest.mock('./roomSelection/RoomSelection', () => ({ RoomSelection: (props: never) => mockRoom(props) }));

const createdAt = new Date();
/**
 * An empty caption becomes an empty list, as opposed to a list with one text.
 */
const photo = (id: string, caption: string) => ({
  id,
  type: 'image',
  senderId: 'ben',
  createdAt,
  attachment: { caption: caption ? [{ type: 'text', content: caption }] : [] },
});
const messages = {
  words: { id: 'words', type: 'text', senderId: 'ben', createdAt, text: [{ type: 'text', content: 'Is it dry?' }] },
  plain: photo('plain', ''),
  described: photo('described', 'North side'),
};
/**
 * Messages are filed under the room they come from. The id "unseen" is missing here on purpose: it
 * plays a message that has not arrived.
 */
const state = {
  app: { network: { isInternetReachable: true } },
  messageData: { messages: { site: messages } },
  room: { data: { roomEntities: { entities: {} } } },
  user: { users: {}, blockedUserIds: {} },
};

async function open(...messageIds: string[]) {
  const log: UnknownAction[] = [];
  const store = configureStore({
    // The messages hold Date objects, which this check would complain about.
    middleware: (getDefaults) => getDefaults({ serializableCheck: false }),
    reducer: combineReducers({
      app: (app = state.app) => app,
      messageData: (data = state.messageData) => data,
      room: (room = state.room) => room,
      user: (user = state.user) => user,
      message: messageReducers,
      // Sees every action that reaches the store. It returns null because combineReducers rejects
      // undefined as a state.
      log: (_: unknown = null, action: UnknownAction) => {
        log.push(action);
        return null;
      },
    }),
  });
  const selection = { roomId: 'site', selectionType: 'forward', selectionSource: 'photoGallery' } as const;
  // The messages are selected and the dialog's status is set before the first render, so the flow
  // starts with both in place.
  store.dispatch(actions.toggleSelectMessages({ ...selection, messageIds, selectState: true }));
  store.dispatch(actions.setMessageSelectionProperties({ ...selection, status: 'inDialogFlow' }));
  await render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <PortalProvider>
          <ForwardMessageSelectionFlow roomId="site" selectionSource="photoGallery" onClose={() => {}} />
          <PortalHost />
        </PortalProvider>
      </SafeAreaInsetsContext>
    </Provider>,
  );
  // Functions rather than values, since the log keeps filling with the presses that follow.
  return {
    forwards: () => log.filter(actions.forwardMessageSelection.match).map(({ payload }) => payload),
    fetched: () => log.filter(actions.fetchUnknownMessages.match).flatMap(({ payload }) => payload.messageIds),
  };
}

/**
 * The texts on screen are translation keys, and the tests press them by these.
 */
const keep = 'preserveMediaCaptions';
const drop = 'dontPreserveMediaCaptions';

// Each case has the selected messages, the presses after the choice of the room, and whether
// captions are to be kept. Without presses, the choice of the room alone must forward. Pressing
// the option that is already chosen must not clear it.
test.each<[string, string[], string[], boolean]>([
  ['no captions, no question', ['words', 'plain'], [], false],
  ['captions go along', ['words', 'described'], ['send'], true],
  ['captions stay behind', ['described'], [drop, 'send'], false],
  ['one of both is always chosen', ['described'], [keep, 'send'], true],
  ['nobody knows of captions that have not arrived, and none is lost', ['words', 'unseen'], [], true],
])('%s', async (_, messageIds, presses, preserveCaptions) => {
  const { forwards, fetched } = await open(...messageIds);
  await fireEvent.press(screen.getByText('Office'));
  for (const text of presses) await fireEvent.press(screen.getByText(text));
  // A hasty finger.
  await fireEvent.press(screen.getByText(presses.at(-1) ?? 'Office'));
  // The last button was pressed twice, yet exactly one forward may come of it.
  expect(forwards()).toEqual([{ roomId: 'site', destRoomId: 'office', preserveCaptions }]);
  // Only messages that the store lacks are requested, so the cases without "unseen" expect no
  // fetch.
  expect(fetched()).toEqual(messageIds.filter((id) => id === 'unseen'));
});
