/*
 * Checks which rows the message menu offers and what pressing them does. `openMenu` puts one
 * message into a small store, runs `useMessageMenu` as a chosen person and returns the labels with
 * helpers to press rows and to change the stored message. The table covers kinds of messages and
 * roles, and the tests after it cover limits, timing and network. One test renders the whole
 * sheet, because it needs the menu to follow the store. Labels are compared as translation keys.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, render, renderHook } from '@testing-library/react-native';
import { alerts } from 'platform/alerts';
import { sharing } from 'platform/sharing';
import type { PropsWithChildren } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import type { UserMessage } from 'shared/core/domain/message';
import type { RoleId } from 'shared/core/domain/pool';
import { i18nReady } from 'shared/core/localisation/i18n';
import { ActorContext } from 'shared/core/modules/actor';
import { makeFileMessage, makeMessage } from 'shared/core/modules/message/testMessages';
import { store as appStore } from 'shared/core/runtime/store';
import { PortalHost, PortalProvider } from 'shared/uiKit';
import { MessageActionSheet } from './MessageActionSheet';
import { useMessageMenu } from './useMessageMenu';

// Records what would be shown. No dialog opens and nobody confirms, so what waits for a
// confirmation never runs.
jest.mock('platform/alerts', () => ({ alerts: { show: jest.fn() } }));
jest.mock('platform/analytics', () => ({ productAnalytics: { track: jest.fn(async () => {}) } }));
// Has to return a promise, since the copy action calls `catch` on the result.
jest.mock('platform/sharing', () => ({ sharing: { copyToClipboard: jest.fn(async () => {}) } }));
// An empty module is enough, because no test presses a row that navigates.
jest.mock('src/navigation', () => ({}));

type Person = 'standard' | 'administrator' | 'owner';
/**
 * A person's role is given twice: `stateWith` stores the name of the role, and the actor's claims
 * get these role ids. Both come from the same `Person`, so they agree.
 */
const roles: Record<Person, RoleId[]> = { standard: ['std', 'room'], administrator: ['adm'], owner: ['own'] };

const words = (content: string) => [{ type: 'text' as const, content }];
const DAY = 24 * 60 * 60 * 1000;
/**
 * A function, so that the second is counted back from when the message is made and not from when
 * the module loads.
 */
const recent = () => new Date(Date.now() - 1000);
const own = () => ({ createdAt: recent() });
/**
 * `ben` is listed among the users in `stateWith`, where the signed-in user is `ann`.
 */
const others = () => ({ createdAt: recent(), senderId: 'ben', isReply: true });

/**
 * Adds fields such as a caption to the attachment and copies both objects. A message without an
 * attachment comes back unchanged.
 */
function withWords<Message extends UserMessage>(message: Message, more: object): Message {
  return 'attachment' in message ? { ...message, attachment: { ...message.attachment, ...more } } : message;
}

/**
 * The message is stored under its own id in the room `site`, the same room that `openMenu` and the
 * rendered sheet ask for.
 */
const stateWith = (message: UserMessage, person: Person = 'standard', isOnline = true) => ({
  app: { network: { isInternetReachable: isOnline } },
  messageData: { messages: { site: { [message.id]: message } } },
  pool: { currentLocation: { poolId: 'acme' }, pools: { acme: { id: 'acme' } } },
  room: { data: { roomEntities: { entities: {} } } },
  user: {
    userAuth: { uid: 'ann' },
    currentUser: { pools: { acme: { role: person } } },
    users: { ben: { username: 'Ben' } },
  },
});

async function openMenu(message: UserMessage, person?: Person, isOnline?: boolean) {
  const state = stateWith(message, person, isOnline);
  // The reducer returns the same object for every action, so a dispatch is recorded but changes
  // nothing.
  const store = configureStore({ reducer: () => state });
  const dispatch = jest.spyOn(store, 'dispatch');
  // Code that reads the store outside React then sees the same state as the hook.
  appStore.current = store;
  const actor = { userId: 'ann', claims: { support: false, pools: { acme: { roles: roles[person ?? 'standard'] } } } };
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={store}>
      <ActorContext value={actor}>{children}</ActorContext>
    </Provider>
  );
  const options = { roomId: 'site', message, openPhotoEditor() {}, openModerationSheet() {} };
  const { result } = await renderHook(() => useMessageMenu(options), { wrapper });
  // Taken once, after the first render. A later `confirm` doesn't change these rows, just as with
  // a menu that is already open.
  const { shown, folded } = result.current;
  return {
    /** Once the back end has taken it. */
    confirm(sendingStatus: 'optimistic' | 'persisted') {
      // The persisted copy gets the id 'stored' and replaces the whole room, so the former id can
      // no longer be found. The state is changed in place, which reaches later reads of the store
      // but tells no subscriber.
      const stored = sendingStatus === 'persisted' ? { ...message, id: 'stored' } : message;
      state.messageData.messages.site = { [stored.id]: { ...stored, sendingStatus } };
    },
    labels: [shown, folded].map((items) => items.map(({ label }) => label).join(' ')),
    // Looks in both parts of the menu. An unknown label presses nothing and doesn't fail, so a
    // test has to check the effect.
    press: (label: string) => act(async () => [...shown, ...folded].find((item) => item.label === label)?.onPress()),
    dispatch,
  };
}

// The translations have to be ready before the first label is made.
beforeAll(() => i18nReady);
// Forgets the recorded calls but keeps the implementations, so the asynchronous mocks still return
// promises.
beforeEach(() => jest.clearAllMocks());

const caption = { caption: words('The pier') };

// The last two strings are the labels of the shown and the folded rows, joined by spaces, so they
// fix the order and the split as well as the choice. Messages are given as functions and made when
// their test runs, which keeps their age at about a second.
test.each<[string, Person, () => UserMessage, shown: string, folded: string]>([
  [
    'own text',
    'standard',
    () => makeMessage(own()),
    'attachTo answer forwardMessage editMessageAction copy infos',
    'removeMessageButton',
  ],
  ['text of others', 'standard', () => makeMessage(others()), 'attachTo answer forwardMessage copy', 'moderate'],
  ['text of others', 'administrator', () => makeMessage(others()), 'attachTo answer forwardMessage copy', 'moderate'],
  [
    'text of others',
    'owner',
    () => makeMessage(others()),
    'attachTo answer forwardMessage copy',
    'moderate removeMessageButton',
  ],
  [
    'own photo',
    'standard',
    () => makeFileMessage('image', own()),
    'attachTo answer forwardMessage annotate messageMenu.addCaption infos',
    'removeMessageButton',
  ],
  [
    'own photo with words',
    'standard',
    () => withWords(makeFileMessage('image', own()), caption),
    'attachTo answer forwardMessage annotate messageMenu.editCaption',
    'copyCaption infos removeMessageButton',
  ],
  [
    'text of others in a report',
    'standard',
    () => makeMessage({ ...others(), modularObjects: { visit: { isFlagged: true, modularFolders: {} } } }),
    'attachTo detachAllRecords answer forwardMessage copy',
    'moderate',
  ],
  [
    'film of others',
    'standard',
    () => makeFileMessage('video', others()),
    'attachTo answer forwardMessage',
    'moderate',
  ],
  [
    'film of others',
    'administrator',
    () => makeFileMessage('video', others()),
    'attachTo answer forwardMessage messageMenu.addCaption',
    'moderate',
  ],
  [
    'own voice',
    'standard',
    () => withWords(makeFileMessage('audio', own()), { transcription: words('Hm') }),
    'attachTo answer forwardMessage editTranscriptionAction copy infos',
    'removeMessageButton',
  ],
  [
    'voice of others',
    'owner',
    () => makeFileMessage('audio', others()),
    'attachTo answer forwardMessage',
    'moderate removeMessageButton',
  ],
  [
    'unsent photo',
    'standard',
    () => makeFileMessage('image', { ...own(), sendingStatus: 'error' }),
    'download removeOptimisticMessageButton',
    '',
  ],
  [
    'photo on its way back',
    'standard',
    () => makeFileMessage('image', { ...own(), sendingStatus: 'optimistic' }),
    'download',
    '',
  ],
  ['removed text', 'owner', () => makeMessage({ ...own(), deletedAt: recent() }), '', ''],
])('what can be done with %s, as %s', async (_, person, make, shown, folded) => {
  expect((await openMenu(make(), person)).labels).toEqual([shown, folded]);
});

test('after a day people are told why they can neither change nor remove what they wrote', async () => {
  // The message is exactly one day old, and both rows are still there to be pressed.
  const { press, dispatch } = await openMenu(makeMessage({ createdAt: new Date(Date.now() - DAY) }));
  await press('editMessageAction');
  await press('removeMessageButton');
  // Takes the title from the first argument of each call, in the order of the presses.
  const titles = jest.mocked(alerts.show).mock.calls.map(([{ title }]) => title);
  expect(titles).toEqual(['messageCannotBeEditedAlertTitle', 'messageCannotBeRemovedAlertTitle']);
  expect(dispatch).not.toHaveBeenCalled();
});

test('what has left while its menu was open is only removed with a question', async () => {
  // The status is 'sending', so the menu opens with the cancel row, which an 'optimistic' message
  // wouldn't have.
  const waiting = { id: 'photo', optimisticId: 'photo', sendingStatus: 'sending' } as const;
  const { confirm, press, dispatch } = await openMenu(makeFileMessage('image', { ...own(), ...waiting }));
  confirm('optimistic');
  // The back end has the message, but its copy isn't here yet: the press neither asks nor
  // dispatches.
  await press('removeOptimisticMessageButton');
  expect(alerts.show).not.toHaveBeenCalled();
  confirm('persisted');
  // The stored copy has a new id but still carries the `optimisticId` 'photo'. Now the press leads
  // to the question, and with no answer to it nothing is dispatched.
  await press('removeOptimisticMessageButton');
  expect(alerts.show).toHaveBeenCalledWith(expect.objectContaining({ title: 'removeMessageAlertTitle' }));
  expect(dispatch).not.toHaveBeenCalled();
});

test('the menu of what has just left offers the rest once its copy is here', async () => {
  const left = makeMessage({ ...own(), id: 'new', optimisticId: 'new', sendingStatus: 'optimistic' });
  const stored = { ...left, id: 'stored', sendingStatus: 'persisted' } as const;
  // The state depends on the latest action alone: 'arrive' gives the stored copy, and whatever
  // comes before it gives the message that has just left.
  const store = configureStore({ reducer: (_, { type }) => stateWith(type === 'arrive' ? stored : left) });
  appStore.current = store;
  // `selectedMessage` stays the same throughout, so a change in the rows can come only from the
  // store.
  const screen = await render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <PortalProvider>
          <MessageActionSheet open roomId="site" selectedMessage={left} openPhotoEditor={() => {}} onClose={() => {}} />
          <PortalHost />
        </PortalProvider>
      </SafeAreaInsetsContext>
    </Provider>,
  );
  // The information row needs a persisted message, which makes it the sign that the copy has been
  // taken up.
  expect(screen.queryByText('infos')).toBeNull();
  await act(async () => void store.dispatch({ type: 'arrive' }));
  expect(screen.queryByText('infos')).not.toBeNull();
});

test('without network nobody begins to edit', async () => {
  // The last argument makes the network unreachable; the row is offered all the same.
  const { press, dispatch } = await openMenu(makeMessage(own()), 'standard', false);
  await press('editMessageAction');
  // The press ends in an information alert in place of the editor.
  expect(dispatch).toHaveBeenCalledWith(expect.objectContaining({ type: '@alert/INFO_SHOW' }));
});

test('a copied text names those whom it mentions', async () => {
  // The mention holds no name, only an id, so the name in the expected text has to come from the
  // users in the store.
  const text = [...words('Ask '), { type: 'mention' as const, userId: 'ben' }];
  const { press } = await openMenu(makeMessage({ ...own(), text }));
  await press('copy');
  expect(sharing.copyToClipboard).toHaveBeenCalledWith('Ask @Ben');
});
