/*
 * Drives useReading with a store, rows and a list made of stubs, and checks what comes out: moves
 * of the list, the id of the first unread message, dispatches, and what is left in the leap ref. A
 * test lets messages come by rerendering with more rows, and sends its user away and back by
 * toggling app.isActive. The list's answers about its position are fixed by the test, so they
 * decide together with the rows and the store which move is due. Moves are counted only after
 * waitForSetStatePropagation, since they may follow a render late.
 */
import { NavigationContext } from '@react-navigation/native';
import { configureStore, type Store, Tuple } from '@reduxjs/toolkit';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { type PropsWithChildren, useEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { makeMessage } from 'shared/core/modules/message/testMessages';
import { waitForSetStatePropagation } from 'shared/core/runtime/sagaHelpers';
import { useReading } from './useReading';

// Jest lifts these calls above the imports, so the shared modules get the stubs as they load. The
// two subscriptions give back a function, as a subscriber expects one with which to end them.
jest.mock('platform/documents', () => ({}));
jest.mock('platform/identity', () => ({ identity: { onIdentityChange: () => () => {} } }));
jest.mock('platform/network', () => ({ reachability: { onReport: () => () => {} } }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => null } }));

/**
 * Oldest first, while rows want the newest first: hence the toReversed calls below. They are from
 * somebody else; the user's own are made with isReply false.
 */
const messages = [1, 2, 3, 4].map(() => makeMessage({ isReply: true }));
const [lastRead] = messages;
/**
 * The same position as lastRead, in the form in which the store keeps it. So the store and the
 * lastRead property agree at the start of a test that passes both, and messages[1] is the first
 * that can be unread.
 */
const userRoom = { lastReadMessageId: lastRead?.id, lastReadMessageCreatedAt: lastRead?.createdAt };
const room = { data: { roomUserHistoryEntities: { entities: { site: userRoom } } } };
/**
 * The screen has the focus all the time, which leaves app.isActive as the one thing by which a
 * test sends its user away.
 */
const navigation = { isFocused: () => true, addListener: () => () => {} } as never;

/**
 * Called once for each rendered hook, outside the rerenders. A new component type at each rerender
 * would make React mount the hook anew, and it would forget what it had seen before.
 */
const wrapperOf =
  (store: Store) =>
  ({ children }: PropsWithChildren) => (
    <Provider store={store}>
      <NavigationContext.Provider value={navigation}>{children}</NavigationContext.Provider>
    </Provider>
  );
/** Nothing moves by itself. */
const stillList = {
  // At its end, at rest and with no message in view. Tests spread this first and put their own
  // answers after it, since the later ones win.
  isNearBottomOfList: () => true,
  isOnWayToBottom: () => false,
  isAboveView: () => false,
  findNewestInView: () => undefined,
};

// The count is how many messages there are before the user leaves, and newCount how many come
// while they are away. In the last case 0 + 3 come, so there is no earlier row from which to go
// on, and still one move is due.
test.each([
  { place: 'at the end is led to what has come since', lastChunkIsInView: true, newCount: 1, scrolls: 1 },
  { place: 'in the middle of a long message goes on there', lastChunkIsInView: true, newCount: 0, scrolls: 0 },
  { place: 'where the next messages have yet to come stays there', lastChunkIsInView: false, newCount: 1, scrolls: 0 },
  { place: 'before anything shows begins there', lastChunkIsInView: true, count: 0, newCount: 3, scrolls: 1 },
])('whoever puts the phone away $place', async ({ lastChunkIsInView, count = 3, newCount, scrolls }) => {
  const store = configureStore({
    reducer: (state = { app: { isActive: true }, room }, { type }) =>
      type === 'toggle' ? { app: { isActive: !state.app.isActive }, room } : state,
    // An empty tuple leaves out the default middleware of Redux Toolkit, and with it the
    // development checks on what the state and the actions hold.
    middleware: () => new Tuple(),
  });
  const scrollToElement = jest.fn(async () => {});
  // Where doesFitAfter says no, the list is led to the message at which reading goes on, not to
  // its end. That makes scrollToElement the call to count here.
  const list = { current: { ...stillList, doesFitAfter: () => false, scrollToElement } as never };
  const leap = { current: undefined };
  const showNewest = (count: number) => {
    const messagesToDisplay = messages.slice(0, count).toReversed();
    // An empty list can't have its last chunk in view. The fourth case therefore begins with false
    // and gets true along with its three messages.
    const isWhole = lastChunkIsInView && count > 0;
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: isWhole };
    return { roomId: 'site', rows, isOpen: true, lastRead: undefined, leap, list };
  };
  const { rerender } = await renderHook(useReading, { initialProps: showNewest(count), wrapper: wrapperOf(store) });
  // The order matters: away, then the new rows, then back. Each step has an act or a rerender of
  // its own, so the hook's effects run in between and see each state by itself.
  await act(async () => void store.dispatch({ type: 'toggle' }));
  await rerender(showNewest(count + newCount));
  await act(async () => void store.dispatch({ type: 'toggle' }));
  await act(waitForSetStatePropagation);
  expect(scrollToElement).toHaveBeenCalledTimes(scrolls);
});

test.each([
  { who: 'only looks on stays with the first of them', place: messages[0]?.id },
  { who: 'has come to the end by hand goes on from there', hasPassed: true, place: messages[2]?.id },
  { who: 'has just asked for the newest one gets there', leap: 'to newest' as const, place: 'end' },
])('of long messages that come one after the other, whoever $who', async ({ hasPassed = false, leap, place }) => {
  const store = configureStore({ reducer: () => ({ app: { isActive: true }, room }) });
  const places: string[] = [];
  const list = {
    current: {
      ...stillList,
      isOnWayToBottom: () => true,
      // This turns true once two moves are recorded, just before the fourth message comes. What
      // was to be read then lies above the view, so the third move starts from messages[2], the
      // newest one before messages[3], and not from messages[0] again.
      isAboveView: () => hasPassed && places.length === 2,
      doesFitAfter: () => false,
      scrollToBottomOfList: async () => void places.push('end'),
      scrollToElement: async (id: string) => void places.push(id),
    } as never,
  };
  const lastLeap = { current: undefined as typeof leap };
  const read = (count: number) => {
    const messagesToDisplay = messages.slice(0, count).toReversed();
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: true };
    return useReading({ roomId: 'site', rows, isOpen: true, lastRead: undefined, leap: lastLeap, list });
  };
  const { rerender } = await renderHook(read, { initialProps: 1, wrapper: wrapperOf(store) });
  for (const count of [2, 3, 4]) {
    // Set right before the last rows come, as showNewest sets it before it moves the list. The
    // first two moves are made without it and are the same in all three cases.
    if (count === 4) lastLeap.current = leap;
    await rerender(count);
    await act(waitForSetStatePropagation);
  }
  // A move leads to the message before the first unread one. The second and the third message both
  // leave messages[1] as the first unread, so the list is sent to messages[0] twice, though it is
  // on its way to its bottom.
  expect(places).toEqual([messages[0]?.id, messages[0]?.id, place]);
});

test('whoever had once asked for the newest one, and is back as more and more comes, begins at the first of it', async () => {
  const store = configureStore({
    reducer: (state = { app: { isActive: true }, room }, { type }) =>
      type === 'toggle' ? { ...state, app: { isActive: !state.app.isActive } } : state,
    middleware: () => new Tuple(),
  });
  const places: string[] = [];
  const list = {
    current: {
      ...stillList,
      // Both answers hang on the first move. Before it the list is at rest and the rest fits,
      // which leads to the end; after it the list is on its way there and what comes no longer
      // fits.
      isOnWayToBottom: () => places.length > 0,
      doesFitAfter: () => places.length === 0,
      scrollToBottomOfList: async () => void places.push('end'),
      scrollToElement: async (id: string) => void places.push(id),
    } as never,
  };
  const leap = { current: 'to newest' as const };
  const read = (count: number) => {
    const messagesToDisplay = messages.slice(0, count).toReversed();
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: true };
    return useReading({ roomId: 'site', rows, isOpen: true, lastRead, leap, list });
  };
  const { rerender } = await renderHook(read, { initialProps: 1, wrapper: wrapperOf(store) });
  await act(async () => void store.dispatch({ type: 'toggle' }));
  await rerender(2);
  await act(async () => void store.dispatch({ type: 'toggle' }));
  await act(waitForSetStatePropagation);
  await rerender(4);
  await act(waitForSetStatePropagation);
  // The first move shows messages[1], which came while the user was away. The second goes to
  // lastRead although leap began as 'to newest': that wish is spent by then and must not carry the
  // user past messages[1] to messages[3].
  expect(places).toEqual(['end', lastRead?.id]);
});

test('whoever still has something to read at the end stays there when more comes', async () => {
  const store = configureStore({
    // The state has messageData and user in the tests whose list names a message in view. Those in
    // which nothing is in view do without them.
    reducer: () => ({ app: { isActive: true }, room, messageData: { messages: {}, messageIO: {} }, user: {} }),
    middleware: () => new Tuple(),
  });
  const [scrollToBottomOfList, scrollToElement] = [jest.fn(async () => {}), jest.fn(async () => {})];
  // The second of three has been seen, and the third one's end not yet.
  const moves = { findNewestInView: () => messages[1], scrollToBottomOfList, scrollToElement };
  // The list is near its bottom and the rest would fit, which otherwise leads to the end. What
  // holds it is that messages[1] is the newest in view while messages[2] still waits below.
  const list = { current: { ...stillList, doesFitAfter: () => true, ...moves } as never };
  const leap = { current: undefined };
  const read = (count: number) => {
    const messagesToDisplay = messages.slice(0, count).toReversed();
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: true };
    return useReading({ roomId: 'site', rows, isOpen: true, lastRead, leap, list });
  };
  const { result, rerender } = await renderHook(read, { initialProps: 3, wrapper: wrapperOf(store) });
  await rerender(4);
  await act(waitForSetStatePropagation);
  // The calls of both moves are put together, so neither the end nor a message may have been
  // scrolled to. The line stays before messages[1] too: seeing it doesn't move the line.
  expect([scrollToBottomOfList, scrollToElement].flatMap(({ mock }) => mock.calls)).toEqual([]);
  expect(result.current.firstUnreadId).toBe(messages[1]?.id);
});

/**
 * The spy is in place before the hook mounts, so that its dispatches are counted. They change
 * nothing in the state, as the reducer ignores the action; that something has been read shows in
 * the calls alone.
 */
function openConversation() {
  const messageData = { messages: {}, messageIO: {} };
  const store = configureStore({
    reducer: () => ({ app: { isActive: true }, room, messageData, user: {} }),
    middleware: () => new Tuple(),
  });
  const rows = { messagesToDisplay: messages.toReversed(), firstChunkIsInView: true, lastChunkIsInView: false };
  return { store, dispatch: jest.spyOn(store, 'dispatch'), rows };
}

// Both answers are later than lastRead, which is messages[0]. The first names messages[1], and the
// line moves on to messages[2]. The second names messages[3], which this list has in view itself,
// so the line stays before messages[1].
test.each([
  { by: 'on another device moves the line', confirmed: messages[1], unread: messages[2]?.id },
  { by: 'just now in this list leaves it', confirmed: messages[3], unread: messages[1]?.id },
])('a late answer that tells what was read $by', async ({ confirmed, unread }) => {
  const { store, dispatch, rows } = openConversation();
  const list = { current: { ...stillList, findNewestInView: () => messages[3] } as never };
  const leap = { current: undefined };
  const { result, rerender } = await renderHook(
    (position: typeof lastRead) => useReading({ roomId: 'site', rows, isOpen: true, lastRead: position, leap, list }),
    { initialProps: lastRead, wrapper: wrapperOf(store) },
  );
  // The answer may come only after the list has told the store what was read here. Without this
  // wait, messages[3] couldn't be told from something read on another device.
  await waitFor(() => expect(dispatch).toHaveBeenCalled());
  await rerender(confirmed);
  expect(result.current.firstUnreadId).toBe(unread);
});

test.each([
  { mover: 'goes along with what others write without a pause has read it', isOnWayToBottom: true },
  { mover: 'only hurries past has not', isOnWayToBottom: false },
])('whoever $mover', async ({ isOnWayToBottom }) => {
  const { store, dispatch, rows } = openConversation();
  const moves = { isOnWayToBottom: () => isOnWayToBottom, findNewestInView: () => messages[3] };
  const list = { current: { ...stillList, ...moves } as never };
  const leap = { current: undefined };
  const read = () => useReading({ roomId: 'site', rows, isOpen: true, lastRead, leap, list });
  const { result } = await renderHook(read, { wrapper: wrapperOf(store) });
  // Ten looks, 50 ms apart in real time, stand for a list that doesn't come to rest for about half
  // a second. The function is taken from result.current each time, as a render may have replaced
  // it.
  for (let frame = 0; frame < 10; frame += 1) {
    await act(() => new Promise((resolve) => setTimeout(resolve, 50)));
    result.current.look();
  }
  // The message in view is the same in both cases. Only whether the list is on its way to its
  // bottom decides if it counts as read.
  expect(dispatch.mock.calls.length > 0).toBe(isOnWayToBottom);
});

/**
 * The key is the uid of the user in the store below, which makes this the user's own reaction and
 * not somebody else's.
 */
const thumbUp = { ann: { emoji: '👍', reactedAt: new Date() } };

test.each([
  { end: 'are done with them once they answer', sent: 2, isPast: false },
  { end: 'are done with them once they react to the last one', sent: 1, reactions: thumbUp, isPast: false },
  { end: 'leave them for later, also as something comes in that they had sent before', sent: 1, isPast: true },
])('those who have gone past unread messages $end', async ({ sent, reactions, isPast }) => {
  // The reducer reads this variable anew at each action. A new count therefore gets into the state
  // only with the dispatch that follows it, whatever the type of that action.
  let messageIO = { site: { sent: 1, persisted: 0 } };
  const store = configureStore({
    reducer: () => ({
      app: { isActive: true },
      room,
      messageData: { messages: {}, messageIO },
      user: { userAuth: { uid: 'ann' } },
    }),
    middleware: () => new Tuple(),
  });
  let messagesToDisplay = messages.toReversed();
  // All but the last message lie above the view, as for somebody who has leapt over them. The
  // newest in view is looked up at each call, so it follows when messagesToDisplay is replaced.
  const moves = { isAboveView: (id: string) => id !== messages[3]?.id, findNewestInView: () => messagesToDisplay[0] };
  const list = {
    current: { ...stillList, doesFitAfter: () => true, scrollToBottomOfList: async () => {}, ...moves } as never,
  };
  const leap = { current: 'past unread' as const };
  const read = () => {
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: true };
    return useReading({ roomId: 'site', rows, isOpen: true, lastRead, leap, list });
  };
  const { rerender } = await renderHook(read, { wrapper: wrapperOf(store) });
  // It calls nothing of the hook, but lets 300 ms of real time pass inside act, so that timers run
  // out and the renders they cause are done.
  const look = () => act(() => new Promise((resolve) => setTimeout(resolve, 300)));
  await look();
  // A reaction replaces the newest message and adds no row; otherwise a message of the user's own
  // comes on top. Both make a new array, so the hook can tell the rows from those before.
  messagesToDisplay = reactions
    ? messagesToDisplay.with(0, makeMessage({ ...messagesToDisplay[0], reactions }))
    : [makeMessage({ isReply: false }), ...messagesToDisplay];
  messageIO = { site: { sent, persisted: 0 } };
  store.dispatch({ type: 'sent' });
  await rerender(undefined);
  await look();
  // The first and the third case show the same rows. What tells them apart is the count: from 1 to
  // 2 the user has written just now, while with 1 as before the message had been sent earlier, and
  // the leap stands.
  expect(leap.current).toBe(isPast ? 'past unread' : undefined);
});

test('what comes before the eyes of somebody who is back, and had read all, is not called unread', async () => {
  const store = configureStore({
    reducer: (state = { app: { isActive: true }, room }, { type }) =>
      type === 'toggle' ? { ...state, app: { isActive: !state.app.isActive } } : state,
    middleware: () => new Tuple(),
  });
  const list = { current: { ...stillList, doesFitAfter: () => true, scrollToBottomOfList: async () => {} } as never };
  const leap = { current: undefined };
  const read = (count: number) => {
    const messagesToDisplay = messages.slice(0, count).toReversed();
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: true };
    return useReading({ roomId: 'site', rows, isOpen: true, lastRead, leap, list });
  };
  const { result, rerender } = await renderHook(read, { initialProps: 1, wrapper: wrapperOf(store) });
  await act(async () => void store.dispatch({ type: 'toggle' }));
  await act(async () => void store.dispatch({ type: 'toggle' }));
  // The message comes after the return, not between the two toggles. With messages[0] as lastRead
  // and the one row so far, nothing was unread, so messages[1] arrives before the user's eyes and
  // gets no line.
  await rerender(2);
  await act(waitForSetStatePropagation);
  expect(result.current.firstUnreadId).toBeUndefined();
});

test.each([
  { when: 'while somebody is away', isActive: true, steps: ['toggle', 'come', 'toggle'] },
  { when: 'before somebody first looks at the conversation', isActive: false, steps: ['come', 'toggle'] },
])('what comes $when is in sight when they look, also if none of it is unread', async ({ isActive, steps }) => {
  const store = configureStore({
    reducer: (state = { app: { isActive }, room }, { type }) =>
      type === 'toggle' ? { ...state, app: { isActive: !state.app.isActive } } : state,
    middleware: () => new Tuple(),
  });
  const scrollToBottomOfList = jest.fn(async () => {});
  const list = { current: { ...stillList, doesFitAfter: () => true, scrollToBottomOfList } as never };
  const leap = { current: undefined };
  // The user's own message is never unread, so a move that depended on a first unread one would
  // not take place here.
  const own = makeMessage({ isReply: false });
  const read = (messagesToDisplay: (typeof own)[]) => {
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: true };
    return useReading({ roomId: 'site', rows, isOpen: true, lastRead, leap, list });
  };
  const before = messages.slice(0, 1);
  const { rerender } = await renderHook(read, { initialProps: before, wrapper: wrapperOf(store) });
  for (const step of steps) {
    if (step === 'come') await rerender([own, ...before]);
    else await act(async () => void store.dispatch({ type: step }));
  }
  await act(waitForSetStatePropagation);
  // Once, not twice: the arrival and the return are two steps, but just one of them may move the
  // list.
  expect(scrollToBottomOfList).toHaveBeenCalledTimes(1);
});

test('what is read on another device meanwhile is not called unread here, before or after it has come', async () => {
  // Builds the whole state for one reading position, by default that of lastRead. The 'read'
  // action swaps it for messages[2], while the lastRead property stays the same, so a change of
  // the line comes from the store alone.
  const readUntil = (message = lastRead) => {
    const entity = { lastReadMessageId: message?.id, lastReadMessageCreatedAt: message?.createdAt };
    return { app: { isActive: true }, room: { data: { roomUserHistoryEntities: { entities: { site: entity } } } } };
  };
  const store = configureStore({
    reducer: (state = readUntil(), { type }) => (type === 'read' ? readUntil(messages[2]) : state),
    middleware: () => new Tuple(),
  });
  const list = { current: { ...stillList, doesFitAfter: () => false, scrollToElement: async () => {} } as never };
  const leap = { current: undefined };
  const read = (count: number) => {
    const messagesToDisplay = messages.slice(0, count).toReversed();
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: true };
    return useReading({ roomId: 'site', rows, isOpen: true, lastRead, leap, list });
  };
  const { result, rerender } = await renderHook(read, { initialProps: 1, wrapper: wrapperOf(store) });
  await rerender(2);
  await act(waitForSetStatePropagation);
  expect(result.current.firstUnreadId).toBe(messages[1]?.id);
  // Just messages[0] and messages[1] are in the list at this point, so the store names a message
  // that has yet to come. The line before messages[1] goes; when messages[2] and messages[3]
  // arrive together, it stands before messages[3], the first one later than the stored position.
  await act(async () => void store.dispatch({ type: 'read' }));
  expect(result.current.firstUnreadId).toBeUndefined();
  await rerender(4);
  await act(waitForSetStatePropagation);
  expect(result.current.firstUnreadId).toBe(messages[3]?.id);
});

test('a conversation that opens just as its newest message comes begins at its own place', async () => {
  const store = configureStore({ reducer: () => ({ app: { isActive: true }, room }) });
  const scrollToBottomOfList = jest.fn(async () => {});
  const list = { current: { ...stillList, doesFitAfter: () => true, scrollToBottomOfList } as never };
  const leap = { current: undefined };
  const read = (count: number) => {
    const [isOpen, setOpen] = useState(false);
    // The effect sets this one render late. With a count of 2 the hook first gets both messages
    // with isOpen false and the last chunk in view, which looks like news at the end, and then the
    // same two with isOpen true and the end no longer in view. No move to the bottom may come of
    // the first.
    useEffect(() => setOpen(count === 2), [count]);
    const messagesToDisplay = messages.slice(0, count).toReversed();
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: !isOpen };
    return useReading({ roomId: 'site', rows, isOpen, lastRead, leap, list });
  };
  const { rerender } = await renderHook(read, { initialProps: 1, wrapper: wrapperOf(store) });
  await rerender(2);
  await act(waitForSetStatePropagation);
  expect(scrollToBottomOfList).not.toHaveBeenCalled();
});

test('whoever asks for the newest message gets there, though a slow network is late with more than the device has kept', async () => {
  const store = configureStore({ reducer: () => ({ app: { isActive: true }, room }) });
  const places: string[] = [];
  const list = {
    current: {
      ...stillList,
      doesFitAfter: () => false,
      scrollToBottomOfList: async () => void places.push('end'),
      scrollToElement: async (id: string) => void places.push(id),
    } as never,
  };
  const leap = { current: undefined as 'to newest' | undefined };
  const read = ({ count, isOpen, isEnd }: { count: number; isOpen: boolean; isEnd: boolean }) => {
    const messagesToDisplay = messages.slice(0, count).toReversed();
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: isEnd };
    return useReading({ roomId: 'site', rows, isOpen, lastRead, leap, list });
  };
  const initialProps = { count: 2, isOpen: true, isEnd: false };
  const { rerender } = await renderHook(read, { initialProps, wrapper: wrapperOf(store) });
  leap.current = 'to newest';
  // First the end is in view with the two messages there were, and isOpen is false; then it opens
  // with four. The wish set above has to last through both renders.
  for (const [count, isOpen] of [
    [2, false],
    [4, true],
  ] as const)
    await rerender({ count, isOpen, isEnd: true });
  await act(waitForSetStatePropagation);
  // The new messages don't fit, which would otherwise lead to the place where reading goes on. The
  // wish for the newest one goes before that, and a single move is made for both steps.
  expect(places).toEqual(['end']);
});

test('whoever has read all that the device has kept goes on after that, also where more follows than comes at once', async () => {
  const store = configureStore({ reducer: () => ({ app: { isActive: true }, room }) });
  const scrollToElement = jest.fn(async () => {});
  const list = { current: { ...stillList, doesFitAfter: () => false, scrollToElement } as never };
  const leap = { current: undefined };
  const writtenElsewhere = makeMessage({ isReply: false });
  const read = (isOpen: boolean) => {
    const messagesToDisplay = isOpen ? [writtenElsewhere, ...messages.toReversed()] : messages.slice(0, 1);
    // Once open, the last chunk is out of view, as more follows than has come. Before that it was
    // in view, which sets this apart from a list that already waited for its next messages and has
    // to stay where it is.
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: !isOpen };
    return useReading({ roomId: 'site', rows, isOpen, lastRead, leap, list });
  };
  const { rerender } = await renderHook(read, { initialProps: false, wrapper: wrapperOf(store) });
  await rerender(true);
  await act(waitForSetStatePropagation);
  // The arguments are the id, whether to animate, whether the row is already displayed, and where
  // in the view it goes. With lastRead at the start of the view, messages[1] follows right after
  // it.
  expect(scrollToElement).toHaveBeenCalledWith(lastRead?.id, true, true, 'start');
});

test('what had waited since an earlier start, and leaves on a slow network, takes nobody past what they have not read', async () => {
  const store = configureStore({ reducer: () => ({ app: { isActive: true }, room }) });
  const scrollToElement = jest.fn(async () => {});
  const list = { current: { ...stillList, doesFitAfter: () => false, scrollToElement } as never };
  const leap = { current: undefined };
  const own = makeMessage();
  const read = (isOpen: boolean) => {
    // The user's own message is on top in both renders, so it isn't what is new. Once open,
    // messages[1] to messages[3] come in beneath it, between it and lastRead.
    const messagesToDisplay = [own, ...messages.slice(0, isOpen ? 4 : 1).toReversed()];
    const rows = { messagesToDisplay, firstChunkIsInView: true, lastChunkIsInView: true };
    return useReading({ roomId: 'site', rows, isOpen, lastRead, leap, list });
  };
  const { rerender } = await renderHook(read, { initialProps: false, wrapper: wrapperOf(store) });
  await rerender(true);
  await act(waitForSetStatePropagation);
  // The newest row is the user's own, yet leap is undefined: nobody has just written or asked for
  // the end. So the list goes to lastRead, and the three unread messages aren't skipped.
  expect(scrollToElement).toHaveBeenCalledWith(lastRead?.id, true, true, 'start');
});
