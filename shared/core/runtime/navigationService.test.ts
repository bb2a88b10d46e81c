/*
 * Sends navigation commands through the service into a container whose state the library's own
 * stack router computes, then compares the route names and params that result. Commands given too
 * early are queued, and fake timers decide when the queue is released. Cases that depend on nested
 * navigators write the state directly instead. The container reference is shared by the whole
 * module, so the container made last serves every service instance, also in later tests.
 */
import {
  type NavigationAction,
  type NavigationContainerRef,
  type NavigationState,
  type ParamListBase,
  StackRouter,
} from '@react-navigation/native';
import { NavigationService, navigationService, setNavigationContainer } from './navigationService';

jest.mock('./analytics', () => ({ trackEvent: jest.fn() }));

const routeNames = ['Home', 'Conversation', 'Camera', 'MediaSender', 'Map'];
const router = StackRouter({});
const options = { routeNames, routeParamList: {}, routeGetIdList: {} };

/** A container whose one stack follows the commands as the real one does. */
function makeContainer(...names: string[]) {
  const routes = names.map((name, position) => ({ name, key: `${name}-${position}` }));
  let state = router.getRehydratedState({ routes, index: routes.length - 1 }, options) as NavigationState;
  const container = {
    isReady: jest.fn(() => true),
    addListener: jest.fn(),
    getRootState: () => state,
    dispatch(action: NavigationAction) {
      const next = router.getStateForAction(state as never, action as never, options);
      // The router answers null to a command it can't handle, and the state then stays. Its answer
      // may be partial, so rehydrating fills in what's left out, such as keys.
      if (next) state = router.getRehydratedState(next as never, options) as NavigationState;
    },
    set(next: object) {
      state = next as NavigationState;
    },
    names: () => state.routes.map((route) => route.name),
    params: () => state.routes.at(-1)?.params,
  };
  setNavigationContainer(container as unknown as NavigationContainerRef<ParamListBase>);
  return container;
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('commands wait for the container and leave in order', () => {
  // Has to come first: no container has been set yet, so both commands stay queued, and the
  // location falls back to 'Home'.
  navigationService.navigate('Conversation', { roomId: 'r1' });
  navigationService.navigate('Camera');
  expect(navigationService.getLocation()).toBe('Home');
  expect(navigationService.getCurrentScreenName()).toBeUndefined();

  const container = makeContainer('Home');
  expect(container.names()).toEqual(['Home']);
  jest.advanceTimersByTime(0);
  expect(container.names()).toEqual(['Home', 'Conversation', 'Camera']);
});

test('a container that is late gets the queue with the next command', () => {
  const container = makeContainer('Home');
  container.isReady.mockReturnValue(false);
  // This instance has its own queue, which the timer started by makeContainer doesn't empty; the
  // next command releases both in order.
  const service = new NavigationService();
  service.navigate('Camera');
  jest.advanceTimersByTime(0);
  expect(container.names()).toEqual(['Home']);
  container.isReady.mockReturnValue(true);
  service.navigate('Map');
  expect(container.names()).toEqual(['Home', 'Camera', 'Map']);
});

test.each<[string, (service: NavigationService) => void, string[], object | undefined]>([
  [
    'a conversation tab is reached through the conversation',
    (service) => service.navigate('ConversationMessenger', { roomId: 'r1' }),
    ['Home', 'Conversation'],
    { roomId: 'r1', screen: 'ConversationMessenger' },
  ],
  [
    'a screen that is open already is gone back to',
    (service) => service.navigate('Home', { poolId: 'p1' }),
    ['Home'],
    { poolId: 'p1' },
  ],
  [
    'unless another one is to be pushed',
    (service) => service.clickOnOpenRoomMap({ roomId: 'r1', coords: { latitude: 1, longitude: 2 } }),
    ['Home', 'Conversation', 'Camera', 'MediaSender', 'Map'],
    {
      context: { location: 'Conversation', roomId: 'r1', initialCenter: { latitude: 1, longitude: 2 } },
      push: true,
    },
  ],
  ['back', (service) => service.goBack(), ['Home', 'Conversation', 'Camera'], undefined],
  ['back from a named screen', (service) => service.goBack('Camera'), ['Home', 'Conversation'], undefined],
  ['back from an unknown screen', (service) => service.goBack('Nowhere'), ['Home'], undefined],
])('%s', (_, move, names, params) => {
  // These routes are the root state, with MediaSender at index 3. Going back from Camera, at 2,
  // pops 3 - 2 + 1 = 2 routes. An unknown name gives position -1 and so 5, but the stack keeps its
  // first route.
  const container = makeContainer('Home', 'Conversation', 'Camera', 'MediaSender');
  move(new NavigationService());
  expect(container.names()).toEqual(names);
  expect(container.params()).toEqual(params);
});

test.each([
  ['ConversationMessenger', 'r1'],
  ['ConversationFolder', undefined],
])('on the tab %s the current room is %s', (tab, expected) => {
  const tabs = { index: 0, routes: [{ name: tab }] };
  const stack = {
    index: 1,
    routes: [{ name: 'Home' }, { name: 'Conversation', params: { roomId: 'r1' }, state: tabs }],
  };
  // The room is found two levels down: root, HomeStack, then Conversation with its params. The tab
  // is one level deeper and decides whether the room counts as current.
  makeContainer('Home').set({ index: 0, routes: [{ name: 'HomeStack', state: stack }] });
  expect(navigationService.getCurrentRoomId()).toBe(expected);
  expect(navigationService.getCurrentScreenName()).toBe(tab);
});

test.each([
  ['r1', { routeName: 'Map' }],
  ['r2', undefined],
])('back from the room %s, entered while r1 was open from the map', (roomId, backOptions) => {
  const container = makeContainer('Home');
  const open = { name: 'Conversation', params: { roomId: 'r1', backOptions: { routeName: 'Map' } } };
  // Camera is in front, but the last Conversation in the stack is still found and lends its
  // backOptions when the room matches.
  const stack = { index: 2, routes: [{ name: 'Home' }, open, { name: 'Camera' }] };
  container.set({ index: 0, routes: [{ name: 'HomeStack', state: stack }] });
  // The command itself is checked, not its result, since the router here knows no HomeStack.
  const dispatch = jest.spyOn(container, 'dispatch').mockImplementation();
  navigationService.navigate('Conversation', { roomId });
  expect(dispatch).toHaveBeenCalledWith(
    expect.objectContaining({ payload: expect.objectContaining({ params: { roomId, backOptions } }) }),
  );
});
