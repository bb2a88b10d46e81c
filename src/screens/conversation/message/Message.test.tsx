/*
 * Tests the rows of a conversation against a real message store, with fixed state standing in for
 * the other parts of the app. A helper fills the store, draws the rows and hands back a dispatch;
 * two records shared by all tests, the dispatched actions and the rows drawn again, are emptied by
 * that helper on the way. Tests therefore look at what happened after the setup. The texts they
 * look for are mostly translation keys, such as removedMessage.
 */
import { combineReducers, configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { memo, Profiler, type ReactNode } from 'react';
import { Provider, useSelector } from 'react-redux';
import { MessageListContext, useMessageListContext } from 'shared/components/messageListContext';
import type { Message } from 'shared/core/domain/message';
import { i18nReady } from 'shared/core/localisation/i18n';
import { actions, messageReducers } from 'shared/core/modules/message';
import { byId, makeFileMessage, makeLog, makeMessage } from 'shared/core/modules/message/testMessages';
import { MessageDataSelectors, MessageDataStateActions, messageDataReducer } from 'shared/core/modules/messageData';
import { RenderMessage } from './RenderMessage';

jest.mock('platform/analytics', () => ({ productAnalytics: { track: jest.fn(async () => {}) } }));
// The message takes its navigation service from this module. An empty one will do as long as no
// test presses something that navigates, such as a record's icon.
jest.mock('src/navigation', () => ({}));

/**
 * Lives outside the store, so that a test can read it directly and empty it in place.
 */
const log: UnknownAction[] = [];
/**
 * The user is ann, and ben is a member of the workspace acme. Any other sender, such as zoe below,
 * is unknown here.
 */
const given = {
  app: { network: { isInternetReachable: true } },
  user: {
    userAuth: { uid: 'ann' },
    users: {
      ann: { username: 'Ann', pools: {} },
      ben: { username: 'Ben', pools: { acme: { role: 'standard' } } },
    },
    blockedUserIds: {},
  },
  pool: { currentLocation: { poolId: 'acme' }, pools: { acme: { id: 'acme' } } },
  room: { ui: { roomMemberLists: {} } },
  schema: { schemas: {} },
};

function openStore(messages: readonly Message[]) {
  const reducer = combineReducers({
    app: (state = given.app) => state,
    // The members count as still loading until a test dispatches an action of the type 'members'.
    user: (state = { ...given.user, isLoadingPoolUsers: true }, action: UnknownAction) =>
      action.type === 'members' ? { ...state, isLoadingPoolUsers: false } : state,
    pool: (state = given.pool) => state,
    room: (state = given.room) => state,
    schema: (state = given.schema) => state,
    message: messageReducers,
    messageData: messageDataReducer,
    // Writes down what is dispatched. Its state stays null, so it causes no redraw, and
    // combineReducers wouldn't accept undefined.
    log: (_: unknown = null, action: UnknownAction) => {
      log.push(action);
      return null;
    },
  });
  const store = configureStore({
    reducer,
    // A deleted message carries a Date, about which the check for serializable state would
    // complain.
    middleware: (getDefault) => getDefault({ serializableCheck: false, immutableCheck: false }),
  });
  const room = { roomId: 'site', messageDocs: {}, shouldActAsNewMessage: false };
  store.dispatch(MessageDataStateActions.addMessages({ ...room, messages: byId(...messages) }));
  // Drops the store's own start-up actions and the filling above. What is in the log later comes
  // from drawing the rows or from the test.
  log.length = 0;
  return store;
}

/** The messages that were drawn since they were first shown. */
const drawn = new Set<string>();

type RowProps = { message: Message; enableSelection: boolean };

/** The list draws a row again only for another message. */
const Row = memo(({ message, enableSelection }: RowProps) => (
  <Profiler id={message.id} onRender={(id) => void drawn.add(id)}>
    <RenderMessage roomId="site" message={message} width={400} enableSelection={enableSelection} selected={false} />
  </Profiler>
));

const Rows = ({ enableSelection }: { enableSelection: boolean }) =>
  Object.values(useSelector(MessageDataSelectors.selectMessageDataForRoom('site'))).map((message) => (
    <Row key={message.id} message={message} enableSelection={enableSelection} />
  ));

/**
 * The rows read the highlighted message from this context.
 */
const Screen = ({ children }: { children: ReactNode }) => (
  <MessageListContext value={useMessageListContext()}>{children}</MessageListContext>
);

async function show(messages: readonly Message[], { enableSelection = false } = {}) {
  const store = openStore(messages);
  await render(
    <Provider store={store}>
      <Screen>
        <Rows enableSelection={enableSelection} />
      </Screen>
    </Provider>,
  );
  // The first drawing has put all rows into the set. Emptied here, it holds just those that are
  // drawn again.
  drawn.clear();
  return { dispatch: (action: UnknownAction) => act(async () => void store.dispatch(action)) };
}

/**
 * isReply means that somebody else wrote the message. An answer to a message is marked by answerTo
 * instead.
 */
const fromBen = { senderId: 'ben', isReply: true } as const;

beforeAll(async () => {
  await i18nReady;
});

test('a change of one message draws one row', async () => {
  const messages = [makeMessage(fromBen), makeMessage(fromBen), makeMessage(fromBen)];
  // The middle one, so that a needless redraw of a neighbour on either side would show.
  const messageId = messages[1]?.id ?? '';
  const { dispatch } = await show(messages);
  const reaction = { roomId: 'site', messageId, userId: 'ann', emoji: '👍' };
  await dispatch(actions.MessageStateActions.reactToMessageOptimistic(reaction));
  expect(screen.getByText('👍 1')).toBeTruthy();
  expect([...drawn]).toEqual([messageId]);
});

/**
 * The cast gets a part past the compiler that the types don't know. The row has to leave it out
 * and still show the text beside it.
 */
const odd = { type: 'poll' } as never;

test.each<[string, string, Message]>([
  ["somebody else's text", 'Ben, Hello, date', makeMessage(fromBen)],
  ["the user's newest", 'Hello, receipt, date', makeMessage()],
  ['one on its way', 'Hello, on its way', makeMessage({ sendingStatus: 'sending' })],
  ['one that failed', 'Hello, retry', makeMessage({ sendingStatus: 'error' })],
  ['a deleted one', 'Ben, deleted, date', makeMessage({ ...fromBen, deletedAt: new Date() })],
  ['a photo without words', 'Ben, photo, date', makeFileMessage('image', fromBen)],
  [
    'a text with a part of an unknown kind',
    'Hello, receipt, date',
    makeMessage({ text: [odd, { type: 'text', content: 'Hello' }] }),
  ],
  ['a log', 'log, date', makeLog({ senderId: 'ben' })],
])('%s shows %s', async (_name, expected, message) => {
  await show([message]);
  // The parts that are found are joined in the order of these keys, so an expected string must
  // keep to it: a deleted message of Ben's gives 'Ben, deleted, date'. A plain string has to match
  // a whole text, which is why 'Ben removedMessage' doesn't count as Ben. A query also throws if
  // it finds two matches, so a part drawn twice fails the test.
  const parts: Record<string, boolean> = {
    Ben: screen.queryByText('Ben') !== null,
    Hello: screen.queryByText('Hello') !== null,
    photo: screen.queryByLabelText('openMedia') !== null,
    deleted: screen.queryByText('Ben removedMessage') !== null,
    log: screen.queryByTestId('ide2e-log-message') !== null,
    receipt: screen.queryByTestId('message-receipt') !== null,
    'on its way': screen.queryByTestId('message-sending-indicator') !== null,
    retry: screen.queryByText('retrySending') !== null,
    date: screen.queryByText(/ at /) !== null,
  };
  expect(
    Object.keys(parts)
      .filter((part) => parts[part])
      .join(', '),
  ).toBe(expected);
});

// An unknown sender is shown as '…' during loading, and as an outsider once loading has ended
// without that person turning up.
test('nobody is called a stranger while the members of the workspace are still on their way', async () => {
  const { dispatch } = await show([makeMessage({ senderId: 'zoe', isReply: true })]);
  expect(screen.getByText('…')).toBeTruthy();
  await dispatch({ type: 'members' });
  expect(screen.getByText('userNonRecognized (outsider)')).toBeTruthy();
});

test('a message that failed goes out again at a tap', async () => {
  const message = makeMessage({ id: 'late', sendingStatus: 'error' });
  await show([message]);
  // One tap gives two actions in this order, both with the id 'late'. toMatchObject also compares
  // the length of arrays, so a third action would fail.
  await fireEvent.press(screen.getByText('retrySending'));
  expect(log).toMatchObject([
    { type: '@message/RETRY_SENDING_MESSAGE', payload: { roomId: 'site', optimisticId: 'late' } },
    { type: '@offlineMessage/RETRY_SENDING_OFFLINE_MESSAGE', payload: 'late' },
  ]);
  expect(screen.getByTestId('message-sending-indicator')).toBeTruthy();
});

test('while messages are chosen, a tap chooses those that can be', async () => {
  const { dispatch } = await show([makeMessage({ id: 'text' }), makeLog()], { enableSelection: true });
  const begin = {
    roomId: 'site',
    selectionType: 'attach',
    selectionSource: 'conversation',
    selectState: true,
  } as const;
  // Choosing another message first puts the type 'attach' into the store, where the rows read it
  // for their own actions.
  await dispatch(actions.toggleSelectMessages({ ...begin, messageIds: ['other'] }));
  log.length = 0;
  // The log has a button as well, but a disabled one. Both rows are pressed and one action is
  // expected, that of the text.
  for (const row of screen.getAllByRole('button', { name: 'select' })) await fireEvent.press(row);
  expect(log).toEqual([actions.toggleSelectMessages({ ...begin, messageIds: ['text'] })]);
});

test('a quoted message that did not come along is asked for', async () => {
  const quoted = makeMessage(fromBen);
  await show([quoted, makeMessage({ answerTo: quoted.id }), makeMessage({ answerTo: 'lost' })]);
  // The first quote is already in the store, so 'lost' is the one id that may be asked for.
  expect(log).toEqual([actions.fetchUnknownMessages({ roomId: 'site', messageIds: ['lost'] })]);
});

test('a screen reader hears who wrote a message, what and when', async () => {
  await show([makeMessage(fromBen), makeMessage()]);
  expect(screen.queryByLabelText('options')).toBeNull();
  // Three texts for either message: Ben or you, Hello, and the date, which makes 2 × 3 = 6.
  expect(screen.getAllByText(/^(Ben|you|Hello|.* at .*)$/).map(({ props }) => props.children)).toHaveLength(6);
});
