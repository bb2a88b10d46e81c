/*
 * Checks which actions a room offers to whom, and how leaving it proceeds. The hooks run against a
 * store whose state stays fixed and which only records what is dispatched, so each case is decided
 * by the role and the card it starts from. Labels are compared as translation keys, in the order
 * in which the user would see them.
 */
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { renderHook } from '@testing-library/react-native';
import { alerts } from 'platform/alerts';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import type { RawRoleId } from 'shared/core/backend/raw';
import { i18nReady } from 'shared/core/localisation/i18n';
import { ActorContext } from 'shared/core/modules/actor';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { useRoomAccess } from './useRoomAccess';
import { useRoomCardActions } from './useRoomCardActions';

// Labels come from the translation function, which has to be set up before the first hook renders.
beforeAll(() => i18nReady);

type Role = 'standard' | 'administrator';
/**
 * The actor's claims name roles by these ids, while the pools of the current user in the store use
 * the plain names.
 */
const roleIds: Record<Role, RawRoleId> = { standard: 'std', administrator: 'adm' };

const place = { value: { coords: { latitude: 48, longitude: 2 } }, columnType: 'geolocation' };
/**
 * A card of a room that the user isn't in. Its type is what tells it from a member's card.
 */
const poolCard = {
  id: 'site',
  roomId: 'site',
  poolId: 'acme',
  type: 'pool',
  title: 'Site',
  archived: false,
  isArchivedForAll: false,
  isEveryoneRoom: false,
  pinned: false,
  properties: {},
  lastMessageInfo: { id: 'm1' },
};
/**
 * Overrides the type and adds the fields that belong to one user: their own archiving and their
 * unread mark.
 */
const memberCard = { ...poolCard, type: 'member', isArchivedForUser: false, unread: false };

/**
 * The role goes into both the store and the actor's claims, because some permissions are read from
 * one and some from the other. Setting only one would describe a user who can't exist.
 */
function makeScene(role: Role, card: object) {
  const actions: UnknownAction[] = [];
  // Only the branches that the selectors read are filled. No room entity is loaded, so everything
  // about the room has to come from its card.
  const state = {
    app: { network: { isInternetReachable: true } },
    user: { userAuth: { uid: 'ann' }, currentUser: { id: 'ann', pools: { acme: { role } } } },
    pool: { pools: { acme: { id: 'acme' } }, currentLocation: { poolId: 'acme' } },
    room: { data: { roomEntities: { entities: {} }, roomUserHistoryEntities: { entities: {} } } },
    roomCard: { roomCards: { site: card } },
  };
  const store = configureStore({
    reducer: (before = state, action) => {
      // Redux sends its own setup actions under this prefix. They would otherwise show up among
      // those of the hooks.
      if (!action.type.startsWith('@@')) actions.push(action);
      // The state doesn't react to actions, so a hook still sees the room as it was after it has
      // dispatched.
      return before;
    },
  });
  const actor = { userId: 'ann', claims: { support: false, pools: { acme: { roles: [roleIds[role]] } } } };
  const wrapper = ({ children }: PropsWithChildren) => (
    <Provider store={store}>
      <ActorContext value={actor}>{children}</ActorContext>
    </Provider>
  );
  return { actions, wrapper };
}

// For a room archived for everybody, a standard user gets neither archive button: it is archived
// already, and bringing it back needs a permission that the administrator has. Pinning disappears
// from the archived cards too. Somebody else's room shows no read mark although it has a message,
// since that needs membership.
test.each<[string, Role, object, string]>([
  ['a room of theirs', 'standard', memberCard, 'roomPinning.pin notifications.title archiveButton markAsUnread'],
  [
    'a pinned room with a place and news',
    'standard',
    { ...memberCard, pinned: true, unread: true, properties: { geolocation: place } },
    'roomPinning.unpin itinerary notifications.title archiveButton markAsRead',
  ],
  [
    'a room without messages',
    'standard',
    { ...memberCard, lastMessageInfo: undefined },
    'roomPinning.pin notifications.title archiveButton',
  ],
  [
    'a room that they have archived',
    'standard',
    { ...memberCard, archived: true, isArchivedForUser: true },
    'notifications.title unarchiveButton markAsUnread',
  ],
  [
    'a room archived for everybody',
    'standard',
    { ...memberCard, archived: true, isArchivedForAll: true },
    'notifications.title markAsUnread',
  ],
  [
    'a room archived for everybody',
    'administrator',
    { ...memberCard, archived: true, isArchivedForAll: true },
    'notifications.title unarchiveButton markAsUnread',
  ],
  ["somebody else's room", 'standard', { ...poolCard, properties: { geolocation: place } }, 'itinerary'],
  ["somebody else's room", 'administrator', poolCard, 'enterConversation'],
])('%s offers a user who is %s what can be done to it', async (_, role, card, expected) => {
  const { wrapper } = makeScene(role, card);
  const options = { roomCard: card as RoomCard, openNotificationsSheet() {} };
  const { result } = await renderHook(() => useRoomCardActions(options), { wrapper });
  // One joined string checks labels, order and absence at once: an action too many fails as surely
  // as a missing one.
  expect(result.current.map(({ label }) => label).join(' ')).toBe(expected);
});

test('people leave a room once they have confirmed it, and never the one for everybody', async () => {
  // The alert is replaced by a mock that shows nothing, so the test can press its button itself.
  const show = jest.spyOn(alerts, 'show').mockImplementation();
  const onLeaveConfirm = jest.fn();
  const { actions, wrapper } = makeScene('standard', memberCard);
  const options = { poolId: 'acme', roomId: 'site', source: 'room_info_tab', onLeaveConfirm } as const;
  const { result } = await renderHook(() => useRoomAccess(options), { wrapper });
  result.current.leaveRoom?.();
  // Asking alone must not change anything.
  expect(actions).toEqual([]);
  // The first button is the one that confirms. Pressing it runs onConfirm, which dispatches and
  // then calls onLeaveConfirm.
  show.mock.calls[0]?.[0].buttons?.[0]?.onPress?.();
  expect(actions).toMatchObject([{ payload: { roomId: 'site', removedUserIds: ['ann'] } }]);
  expect(onLeaveConfirm).toHaveBeenCalledTimes(1);

  // A member is refused leaving here only because the room is for everyone, as the rest of the
  // card is the same as above.
  const everyone = makeScene('standard', { ...memberCard, isEveryoneRoom: true });
  const { result: access } = await renderHook(() => useRoomAccess(options), { wrapper: everyone.wrapper });
  expect(access.current).toEqual({ leaveRoom: undefined, joinRoom: undefined });
});
