/*
 * Mounts the editor on a small redux store and checks which text, if any, an edit request carries.
 * `createPhone` makes the store together with a log of its actions, `open` mounts the editor, and
 * `edit` plays a whole round and returns what was sent. Rounds that share a phone share its draft
 * state, which is how the last test can leave a correction and come back to it.
 */
import { HeaderHeightContext } from '@react-navigation/elements';
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import type { UserMessage } from 'shared/core/domain/message';
import { i18nReady } from 'shared/core/localisation/i18n';
import {
  type BegunCorrection,
  type DraftState,
  DraftStateActions,
  draftReducer,
  getCorrectionId,
} from 'shared/core/modules/draft';
import { actions } from 'shared/core/modules/message';
import { makeFileMessage, makeMessage } from 'shared/core/modules/message/testMessages';
import { store as appStore } from 'shared/core/runtime/store';
import { MessageTextEditor, MessageTextEditorContext } from '.';

/**
 * The reducer spreads this into each state it returns, so nothing but the draft changes from one
 * action to the next.
 */
const state = {
  app: { network: { isInternetReachable: true } },
  user: { userAuth: { uid: 'ann' }, users: { ben: { username: 'Ben' } } },
  room: { data: { roomEntities: { entities: {} } } },
};
const words = (content: string) => ({ type: 'text' as const, content });

/**
 * Without an argument the photo has no caption at all. A string, even an empty one, becomes a
 * caption of one text partition.
 */
function makePhoto(caption?: string): UserMessage {
  const message = makeFileMessage('image');
  if (!message.attachment) throw new Error('A photo has a file');
  return {
    ...message,
    attachment: { ...message.attachment, caption: caption === undefined ? undefined : [words(caption)] },
  };
}

function createPhone() {
  const sent: UnknownAction[] = [];
  const store = configureStore({
    reducer: (before: { draft?: DraftState } | undefined, action: UnknownAction) => {
      // The log is written from the reducer, so it also holds the store's own start-up actions.
      // `edit` empties it before it looks for a request.
      sent.push(action);
      return { ...state, draft: draftReducer(before?.draft, action) };
    },
  });
  // Code that takes the store from the shared reference instead of the `Provider` must find the
  // same one. The phone created last wins.
  appStore.current = store;
  return { sent, store };
}

const field = () => screen.getByPlaceholderText('messageInputPlaceholder');

/**
 * `setSelectedMessage` is a mock, so closing the editor is recorded but doesn't unmount it. The
 * caller has to do that with `leave`.
 */
async function open(message: UserMessage, { store }: Pick<ReturnType<typeof createPhone>, 'store'>) {
  const stopEditing = jest.fn();
  const { unmount } = await render(
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <HeaderHeightContext value={54}>
          <MessageTextEditorContext value={{ selectedMessage: message, setSelectedMessage: stopEditing }}>
            <MessageTextEditor roomId="site" message={message} />
          </MessageTextEditorContext>
        </HeaderHeightContext>
      </SafeAreaInsetsContext>
    </Provider>,
  );
  return { stopEditing, leave: unmount };
}

/** Opens the message in the editor, writes that in place of its words, and confirms. */
async function edit(message: UserMessage, written?: string, phone = createPhone()) {
  const { sent } = phone;
  // Emptied in place, as the reducer goes on pushing to this very array. Otherwise `find` would
  // return the request of an earlier round on the same phone.
  sent.length = 0;
  const { stopEditing, leave } = await open(message, phone);
  if (written !== undefined) await fireEvent.changeText(field(), written);
  await fireEvent.press(screen.getByRole('button', { name: 'send' }));
  await act(async () => jest.runOnlyPendingTimers());
  const text = sent.find(actions.MessageActions.editMessageTextRequest.match)?.payload.text;
  // An empty array is truthy, so taking a comment away counts as sent and must close the editor.
  // With `undefined`, nothing was dispatched and it must stay open.
  expect(stopEditing).toHaveBeenCalledTimes(text ? 1 : 0);
  // The next round needs a fresh mount, since the editor reads the kept correction only when it
  // starts.
  await leave();
  return text;
}

// Returning the promise makes Jest wait for it before the first test.
beforeAll(() => i18nReady);
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('words are sent without the blanks around them, and mentions stay what they are', async () => {
  const ben = { type: 'mention' as const, userId: 'ben' };
  const text = [words('\n Ask  '), ben, words(' first \n')];
  // Only the outer ends are trimmed: the two blanks after "Ask" and the one before "first" stand
  // next to the mention and stay.
  expect(await edit(makeMessage({ text }))).toEqual([words('Ask  '), ben, words(' first')]);
});

// In the last column `undefined` means that no request goes out, while `[]` is a request that
// clears the words.
test.each<[string, UserMessage, written: string, sent: object[] | undefined]>([
  ['a text stays when it would be empty', makeMessage(), '', undefined],
  ['a text stays when it would be blank', makeMessage(), ' \n', undefined],
  ['a comment can be taken away', makePhoto('The pier'), '', []],
  ['no comment is nothing to take away', makePhoto(), '', undefined],
  ['a photo gets its first comment', makePhoto(), 'The pier', [words('The pier')]],
])('%s', async (_, message, written, sent) => {
  expect(await edit(message, written)).toEqual(sent);
});

test('whoever leaves amid a correction goes on with it, until they drop or send it', async () => {
  const message = makeMessage({ text: [words('The pier')] });
  const phone = createPhone();
  const begin = async () => {
    const editor = await open(message, phone);
    await fireEvent.changeText(field(), 'The second pier');
    return editor;
  };
  const dropped = await begin();
  await fireEvent.press(screen.getByRole('button', { name: 'close' }));
  await dropped.leave();
  // Closing dropped the correction, so the editor starts from the message's own words again.
  expect(await edit(message, undefined, phone)).toEqual([words('The pier')]);
  await (await begin()).leave();
  // From their computer.
  const corrected = makeMessage({ ...message, text: [words('The old pier')] });
  // The kept correction was begun on "The pier", so it doesn't apply once the message says "The
  // old pier".
  expect(await edit(corrected, undefined, phone)).toEqual([words('The old pier')]);
  await (await begin()).leave();
  expect(await edit(message, undefined, phone)).toEqual([words('The second pier')]);
  // Sending forgets the correction. The message passed in still has its old words, so these come
  // back.
  expect(await edit(message, undefined, phone)).toEqual([words('The pier')]);
  // Refused after a restart, before the conversation was there.
  const value: BegunCorrection = { text: [words('The third pier')] };
  // This value has no `before`, so `useCorrection` has nothing to compare with the message's words
  // and takes the correction as current.
  phone.store.dispatch(DraftStateActions.keepBegun({ userId: 'ann', id: getCorrectionId(message.id), value }));
  expect(await edit(message, undefined, phone)).toEqual([words('The third pier')]);
});
