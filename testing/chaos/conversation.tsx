/*
 * Runs the real hooks of the home list and one conversation in components that all return null,
 * and keeps what they yield in `shown`, a plain object shared with the callers. `showScreen`
 * mounts the app once; `showRoom` then writes the room id into `shown` and asks for a render,
 * because React doesn't notice a change to that object by itself. Nothing is subscribed until the
 * store knows a user. From then on the list's callbacks go out through `shown.reader`, and
 * whatever reads `shown` has to expect undefined while a part isn't mounted.
 */
import { NavigationContext } from '@react-navigation/native';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { AppRegistry } from 'react-native';
import { Provider, useSelector } from 'react-redux';
import type { MentionAwareText } from 'shared/core/domain/inputPartition';
import { DEFAULT_ROOM_FILTERS } from 'shared/core/modules/filter';
import type { DisplayedMessage } from 'shared/core/modules/message';
import { MessageDataActions } from 'shared/core/modules/messageData';
import { focusRoom, subscribeToRoom, unsubscribeFromRoom } from 'shared/core/modules/room';
import { RoomCardActions } from 'shared/core/modules/roomCard';
import { selectCurrentUser } from 'shared/core/modules/user';
import { getStore } from 'shared/core/runtime/store';
import { useRender } from 'shared/uiKit/hooks';
import { useDraft } from 'src/screens/conversation/composer/useDraft';
import { type Start, useMessageList, useStart } from 'src/screens/conversation/messageList/useMessageList';
import { createList } from './list';

/** The conversation's screen as far as it matters where somebody reads and what they type, without anything to draw. */

export type Reader = {
  onView(roomId: string, rows: readonly DisplayedMessage[]): void;
  onLostPlace(roomId: string, former: readonly string[], next: readonly string[]): void;
};
type MessageList = ReturnType<typeof createList> & ReturnType<typeof useMessageList>;
type ConversationProps = { roomId: string };

/** What is on screen now. */
export const shown: {
  roomId?: string;
  composer?: { roomId: string; userId: string; field: MentionAwareText };
  messageList?: MessageList;
  reader?: Reader;
  render?: () => void;
} = {};

/**
 * The list is created once by the state initializer, so its scroll position outlives renders. Its
 * callbacks keep the first `roomId`, which holds because `Conversation` is keyed by user and room
 * and starts afresh for another one.
 */
function Messages({ roomId, start }: ConversationProps & { start: Start }) {
  const render = useRender();
  const [list] = useState(() =>
    createList({
      render,
      onView(rows) {
        shown.reader?.onView(roomId, rows);
        shown.messageList?.look();
      },
      onLostPlace: (former, next) => shown.reader?.onLostPlace(roomId, former, next),
    }),
  );
  const view = useMessageList(roomId, start, useRef(list.handle));
  // Without dependencies this runs after each render, which is how a `render` called by the list
  // leads back to `show`. The new view is published first, because `show` calls `onView` before it
  // returns, and that calls `look` on `shown.messageList`.
  useLayoutEffect(() => {
    shown.messageList = { ...list, ...view };
    list.show(view.rows);
  });
  useEffect(
    () => () => {
      shown.messageList = undefined;
    },
    [],
  );
  return null;
}

function Composer({ roomId, userId }: ConversationProps & { userId: string }) {
  const { mentionAwareText } = useDraft(roomId);
  // The cleanup runs before each new value is set as well as on unmounting, so `shown.composer`
  // never keeps the field of a room that was left.
  useLayoutEffect(() => {
    shown.composer = { roomId, userId, field: mentionAwareText };
    return () => {
      shown.composer = undefined;
    };
  }, [mentionAwareText, roomId, userId]);
  return null;
}

function Conversation({ roomId, userId }: ConversationProps & { userId: string }) {
  useEffect(() => {
    const { dispatch } = getStore();
    const room = { roomId };
    dispatch(focusRoom(room));
    dispatch(MessageDataActions.subscribe(room));
    dispatch(subscribeToRoom(room));
    return () => {
      dispatch(MessageDataActions.unsubscribe(room));
      dispatch(unsubscribeFromRoom(room));
    };
  }, [roomId]);
  // The messages wait until there is a start, while the composer is mounted at once. A field can
  // therefore exist before any message list does.
  const start = useStart(roomId);
  return (
    <>
      {start && <Messages roomId={roomId} start={start} />}
      <Composer roomId={roomId} userId={userId} />
    </>
  );
}

/** Home lies below every conversation. */
function Home({ userId }: { userId: string }) {
  // Home is a sibling of the conversation and keyed by the user alone, so these subscriptions stay
  // as rooms come and go. The cleanup passes the same query that was subscribed.
  useEffect(() => {
    const { dispatch } = getStore();
    const query = { poolId: 'bridge', userId, filters: DEFAULT_ROOM_FILTERS };
    dispatch(RoomCardActions.subscribeToPinned(query));
    dispatch(RoomCardActions.subscribe(query));
    return () => {
      dispatch(RoomCardActions.unsubscribeFromPinned(query));
      dispatch(RoomCardActions.unsubscribe(query));
    };
  }, [userId]);
  return null;
}

/**
 * Stands in for a navigator: the screen counts as focused at all times, and a listener gets back
 * an unsubscribe function that does nothing.
 */
const navigation = { isFocused: () => true, addListener: () => () => {} } as never;

/** Whoever signs in finds the room on screen, once the app knows the person. */
function Screen() {
  // Set before the early return below, so that `showRoom` can also ask for a render while nobody
  // is signed in.
  shown.render = useRender();
  const userId = useSelector(selectCurrentUser)?.id;
  const { roomId } = shown;
  if (!userId) return null;
  return (
    <NavigationContext.Provider value={navigation}>
      <Home key={userId} userId={userId} />
      {roomId && <Conversation key={`${userId} ${roomId}`} roomId={roomId} userId={userId} />}
    </NavigationContext.Provider>
  );
}

const App = () => (
  <Provider store={getStore()}>
    <Screen />
  </Provider>
);

export function showScreen(): void {
  AppRegistry.registerComponent('app', () => App);
  AppRegistry.runApplication('app', { rootTag: document.body.appendChild(document.createElement('div')) });
}

/**
 * Undefined closes the room and leaves home mounted. Before the first render there's no `render`
 * to call yet, but the id is kept and `Screen` reads it when it first renders.
 */
export function showRoom(roomId: string | undefined): void {
  shown.roomId = roomId;
  shown.render?.();
}
