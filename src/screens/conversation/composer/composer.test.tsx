/*
 * Tests the composer as a whole, from typing to the actions that reach the store. The store
 * combines the real draft and message reducers with small ones that hold fixed users, members and
 * messages, and a last reducer logs each action. A test calls open, works on the screen through
 * type, press and send, and then reads the screen or the logged sendings. Timers are faked, so
 * nothing fades or clears until settle moves the clock.
 */
import { randomUUID } from 'node:crypto';
import { HeaderHeightContext } from '@react-navigation/elements';
import { combineReducers, configureStore, createAction, type UnknownAction } from '@reduxjs/toolkit';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { productAnalytics } from 'platform/analytics';
import { device } from 'platform/device';
import type { ComponentProps } from 'react';
import { Text } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { MentionAwareText } from 'shared/core/domain/inputPartition';
import { i18n, i18nReady } from 'shared/core/localisation/i18n';
import { type DraftState, draftReducer } from 'shared/core/modules/draft';
import { actions, messageReducers } from 'shared/core/modules/message';
import { sendTextMessage } from 'shared/core/modules/sending';
import { store as appStore } from 'shared/core/runtime/store';
import { ConversationComposer, TextMessageInput } from '.';

jest.mock('platform/analytics', () => ({ productAnalytics: { track: jest.fn(async () => {}) } }));
/**
 * Jest lifts the mock factories above the imports and lets them use outer variables only if the
 * name starts with "mock". It is called first while rendering, when it has its value.
 */
const mockShow = (text: string, onPress?: () => void) => <Text onPress={onPress}>{text}</Text>;
jest.mock('./elements', () => ({
  composerElements: {
    leading: [],
    trailing: [() => mockShow('camera')],
    SelectionFooter: ({ selectionCount }: { selectionCount: number }) => mockShow(`${selectionCount} selected`),
  },
}));
// The whole preview is one text, and pressing it calls onClose, which cancels the answer.
jest.mock('../message/quote/ReplyPreview', () => ({
  ReplyPreview: ({ message, onClose }: { message: { id: string }; onClose: () => void }) =>
    mockShow(`answering ${message.id}`, onClose),
}));

/**
 * Shared by all stores of this file and emptied by open. After a second open, the sent of the
 * first one reads the new entries too.
 */
const log: UnknownAction[] = [];
/**
 * Ann is the one signed in at the start. The other names bring a space, accents and a script from
 * right to left into the search for mentions.
 */
const users = {
  ann: { username: 'Ann' },
  ben: { username: 'Ben Carter' },
  zoe: { username: 'Zoë Élan' },
  nour: { username: 'نور' },
};
const question = { id: 'question', type: 'text', senderId: 'ben', text: [{ type: 'text', content: 'Is it dry?' }] };
const given = {
  app: { network: { isInternetReachable: true } },
  user: { userAuth: { uid: 'ann' }, users, blockedUserIds: {} },
  messageData: { messages: { site: { question } } },
};
/**
 * Replaces the whole draft state, as when the device hands back what it kept.
 */
const restoreDrafts = createAction<DraftState>('restoreDrafts');
const forgetMessages = createAction('forgetMessages');
const setMembers = (ids: readonly string[]) => ({ type: 'members', ids });
type Members = ReturnType<typeof setMembers>;
const enter = (uid: string) => ({ type: 'user', uid });
type Entrance = ReturnType<typeof enter>;
const toRoom = (ids: readonly string[]) => ({
  data: { roomEntities: { entities: { site: { members: Object.fromEntries(ids.map((id) => [id, {}])) } } } },
});

function openStore() {
  const reducer = combineReducers({
    app: (state = given.app) => state,
    user: (state = given.user, action: UnknownAction) =>
      action.type === 'user' ? { ...state, userAuth: { uid: (action as Entrance).uid } } : state,
    // Once forgotten, the messages come back only when the code under test dispatches
    // fetchUnknownMessages.
    messageData: (state = given.messageData, action: UnknownAction) => {
      if (forgetMessages.match(action)) return { messages: { site: {} } };
      return actions.fetchUnknownMessages.match(action) ? given.messageData : state;
    },
    room: (state = toRoom(Object.keys(users)), action: UnknownAction) =>
      action.type === 'members' ? toRoom((action as Members).ids) : state,
    message: messageReducers,
    draft: (state: DraftState | undefined, action: UnknownAction) =>
      restoreDrafts.match(action) ? action.payload : draftReducer(state, action),
    // Writes to the outer log on purpose. It returns null because combineReducers throws if a
    // reducer gives undefined.
    log: (_: unknown = null, action: UnknownAction) => {
      log.push(action);
      return null;
    },
  });
  return configureStore({ reducer });
}

async function open(props: Partial<ComponentProps<typeof ConversationComposer>> = {}) {
  const store = openStore();
  appStore.current = store;
  // Creating the store has already run the reducers with Redux's own first actions, so the log is
  // emptied afterwards.
  log.length = 0;
  // The room is "site" unless the props name another. Drawing again with the same store updates
  // the mounted composer, and props that are left out the second time are gone.
  const draw = (shown: typeof props) => (
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <HeaderHeightContext value={54}>
          <ConversationComposer roomId="site" {...shown} />
        </HeaderHeightContext>
      </SafeAreaInsetsContext>
    </Provider>
  );
  const { rerender } = await render(draw(props));
  await settle();
  return {
    async show(shown: typeof props) {
      await rerender(draw(shown));
      await settle();
    },
    dispatch: (action: UnknownAction) => act(async () => void store.dispatch(action)),
    readDrafts: () => store.getState().draft,
    sent: () => log.filter(sendTextMessage.match).map(({ payload }) => payload),
  };
}

const field = () => screen.getByPlaceholderText('messageInputPlaceholder');
const send = () => screen.getByRole('button', { name: 'send' });
/**
 * One second of fake time inside act, meant to outlast the fades and the clearing. It needs the
 * fake timers that beforeEach turns on.
 */
const settle = () => act(async () => jest.advanceTimersByTime(1000));
/**
 * The text replaces what was in the field instead of being added to it. The focus comes first
 * because suggestions depend on it.
 */
async function type(text: string) {
  await fireEvent(field(), 'focus');
  await fireEvent.changeText(field(), text);
  await settle();
}
async function press(button: Parameters<typeof fireEvent.press>[0]) {
  await fireEvent.press(button);
  await settle();
}

/** Texts are shown by their keys, but for this one. */
const everyone = { 'en-GB': 'everyone', 'de-DE': 'Alle' };
beforeAll(async () => {
  await i18nReady;
  for (const [language, word] of Object.entries(everyone)) {
    i18n.addResource(language, 'translation', 'mentions.atEveryone', word);
  }
});
beforeEach(async () => {
  // Real random ids, since a test below counts that three sendings have three different ones.
  jest.spyOn(device, 'randomUuid').mockImplementation(randomUUID);
  // Set anew for each test, because some cases below switch to German.
  await i18n.changeLanguage('en-GB');
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('the buttons beside the field make room for what is written', async () => {
  await open();
  expect(screen.queryByRole('button', { name: 'send' })).toBeNull();
  await type('a');
  expect(screen.queryByText('camera')).toBeNull();
  expect(send()).toBeTruthy();
  await type('');
  expect(screen.getByText('camera')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'send' })).toBeNull();
});

// Trimming touches only the ends: the first line break and space go, as does the last piece, which
// is a lone space. The empty line inside and the space before the mention stay.
test('a message leaves trimmed, as an answer, and once however often one taps', async () => {
  const ben = { type: 'mention', userId: 'ben' } as const;
  const { dispatch, sent } = await open({
    defaultInput: [{ type: 'text', content: '\n Yes.\n\nAsk ' }, ben, { type: 'text', content: ' ' }],
  });
  await dispatch(actions.setReplyingSourceMessage('site', 'question'));
  // No time passes between this tap and the next, so the second one still finds the button on the
  // screen.
  await fireEvent.press(send());
  await press(send());
  const text = [{ type: 'text', content: 'Yes.\n\nAsk ' }, ben];
  expect(sent()).toEqual([{ roomId: 'site', optimisticId: expect.any(String), text, answerTo: 'question' }]);
  expect(screen.queryByText('answering question')).toBeNull();

  // The same word twice must be sent twice: the guard against double taps looks at the clearing,
  // not at the text.
  for (const _ of ['once', 'again']) {
    await type('Ok');
    await press(send());
  }
  expect(sent().map(({ answerTo }) => answerTo)).toEqual(['question', undefined, undefined]);
  expect(new Set(sent().map(({ optimisticId }) => optimisticId)).size).toBe(3);

  // Trimmed, this is nothing. Publishing stops before the field is cleared, so the blanks stay in
  // it.
  await type(' \n');
  await press(send());
  expect(sent()).toHaveLength(3);
  expect(field()).toHaveTextContent(' \n');
});

test('whoever gives up answering keeps what they wrote', async () => {
  const { dispatch } = await open();
  await dispatch(actions.setReplyingSourceMessage('site', 'question'));
  await type('Well');
  await press(screen.getByText('answering question'));
  expect(screen.queryByText('answering question')).toBeNull();
  expect(field()).toHaveTextContent('Well');
  expect(productAnalytics.track).toHaveBeenCalledWith('Cancel Reply To Message', { room_id: 'site' });
});

// The draft state carries the answered message over the restart. The messages are forgotten before
// it is restored, so the preview can appear only after the question was fetched again.
test('an answer still is one after a restart, until it was sent', async () => {
  const first = await open();
  await first.dispatch(actions.setReplyingSourceMessage('site', 'question'));
  await type('Yes');
  // A start forgets what is answered, and what the device keeps comes a moment later. An old message isn't loaded by then.
  const draft = first.readDrafts();
  await screen.unmount();
  const { dispatch, sent } = await open();
  await dispatch(forgetMessages());
  await dispatch(restoreDrafts(draft));
  expect(screen.getByText('answering question')).toBeTruthy();
  await press(send());
  expect(sent()).toEqual([expect.objectContaining({ answerTo: 'question' })]);
  expect(screen.queryByText('answering question')).toBeNull();
  await type('Ok');
  await press(send());
  expect(sent()[1]?.answerTo).toBeUndefined();
});

// The footer takes the place of the bar, which is unmounted meanwhile. On its return the shared
// text is still in the props, yet it must not overwrite "Changed".
test('the composer gives way to chosen messages, and is back after them with what was written', async () => {
  const { dispatch } = await open({ defaultInput: [{ type: 'text', content: 'Shared' }] });
  await type('Changed');
  const select = (selectState: boolean) =>
    dispatch(
      actions.toggleSelectMessages({
        roomId: 'site',
        selectionType: 'notDefined',
        selectionSource: 'conversation',
        messageIds: ['question'],
        selectState,
      }),
    );
  await select(true);
  expect(screen.getByText('1 selected')).toBeTruthy();
  expect(screen.queryByPlaceholderText('messageInputPlaceholder')).toBeNull();
  await select(false);
  expect(field()).toHaveTextContent('Changed');
});

// What counts is the identity of the array. Spreading the first props keeps the array, so nothing
// is put in again, while a new call of share makes an equal but new one.
test('the same words come into the field as often as another app shares them', async () => {
  const share = () => ({ defaultInput: [{ type: 'text', content: 'Shared' }] }) as const;
  const first = share();
  const { show } = await open(first);
  await press(send());
  await show({ ...first });
  expect(field()).toHaveTextContent('');
  await show(share());
  expect(field()).toHaveTextContent('Shared');
});

test('whoever leaves in the moment of typing or sending finds the field as they left it', async () => {
  const { dispatch, sent } = await open();
  // Touch, 100 ms and the change of user happen in one act, far short of the second that settle
  // waits. The other user changes the bar's key and unmounts it, so text or clearing still under
  // way has to reach the draft by then.
  const leaveAfter = async (touch: () => unknown) => {
    await act(async () => {
      await touch();
      jest.advanceTimersByTime(100);
      appStore.current?.dispatch(enter('ben'));
    });
    await dispatch(enter('ann'));
  };
  await leaveAfter(() => fireEvent.changeText(field(), 'On my way'));
  expect(field()).toHaveTextContent('On my way');
  await leaveAfter(() => fireEvent.press(send()));
  expect(sent()).toHaveLength(1);
  expect(field()).toHaveTextContent('');
});

// Drafts are kept per user and per room: Ann has one in each room, and Ben starts with none.
// Shared text goes on a new line below the draft, which gives "Half\nShared".
test('what is half written belongs to its writer and the room, and is gone once it was sent', async () => {
  const { dispatch, sent, show } = await open();
  await type('Half');
  await show({ roomId: 'office' });
  expect(field()).toHaveTextContent('');
  await type('Other');
  await dispatch(enter('ben'));
  expect(field()).toHaveTextContent('');
  await dispatch(enter('ann'));
  await show({ roomId: 'site', defaultInput: [{ type: 'text', content: 'Shared' }] });
  expect(field()).toHaveTextContent('Half\nShared');
  // Sent without settling, so the room changes while the field may still be clearing. The draft
  // must be empty all the same on return.
  await fireEvent.press(send());
  await show({ roomId: 'office' });
  await show({ roomId: 'site' });
  expect(field()).toHaveTextContent('');
  expect(sent()).toHaveLength(1);
});

describe('suggestions', () => {
  // Each button but the one for sending counts as a suggestion, in the order on the screen. The
  // camera is plain text here and has no such role.
  const suggested = () =>
    screen.queryAllByRole('button', { name: /^(?!send)/ }).map(({ props }) => props.accessibilityLabel);

  // Ann, who is signed in, isn't offered. Case and accents don't matter, as "ELA" finds "Élan",
  // and "lle" is found inside "Alle". The English word works in German too, while an @ in the
  // middle of a word suggests nothing.
  test.each([
    ['en-GB', '@', ['everyone', 'Ben Carter', 'Zoë Élan', 'نور']],
    ['en-GB', '@ELA', ['Zoë Élan']],
    ['en-GB', '@نو', ['نور']],
    ['en-GB', '@nobody', []],
    ['en-GB', 'ann@site', []],
    ['de-DE', '@lle', ['Alle']],
    ['de-DE', '@every', ['Alle']],
  ])('in %s "%s" suggests %j', async (language, text, names) => {
    await i18n.changeLanguage(language);
    await open();
    await type(text);
    expect(suggested()).toEqual(names);
  });

  test('show nobody who has left, and nobody at all once the text was sent or the field left', async () => {
    const { dispatch } = await open();
    await type('@');
    // Ben and Nour leave while the list is open, so it has to follow the store without another key
    // being typed.
    await dispatch(setMembers(['ann', 'zoe']));
    expect(suggested()).toEqual(['everyone', 'Zoë Élan']);
    await press(send());
    expect(suggested()).toEqual([]);
    await type('@');
    await fireEvent(field(), 'blur');
    expect(suggested()).toEqual([]);
  });
});

// The two times are the button and the keyboard's submit key. Disabling has to stop both.
test.each([
  [{}, 2],
  [{ isSubmitDisabled: true }, 0],
])('an input for words with %j publishes %d of two times', async (props, times) => {
  const onPublish = jest.fn();
  const text = MentionAwareText.fromInputPartition(() => {}, [{ type: 'text', content: 'Hi' }], String);
  // Rendered without a store, which this input therefore doesn't need. onPublish clears nothing,
  // so the text is still there for the second try.
  await render(<TextMessageInput {...props} mentionAwareText={text} availableMentions={[]} onPublish={onPublish} />);
  await press(send());
  await fireEvent(field(), 'submitEditing');
  expect(onPublish).toHaveBeenCalledTimes(times);
});
