/*
 * Checks how links become navigation states and actions, and the two helpers that work on nested
 * states. Most expectations compare whole route trees, since the parameters have to arrive at the
 * outer routes as well as at the innermost one.
 */
import { getActionFromLink, getStateFromLink } from './linking';
import { getCurrentRouteFromState, recursivelyMergeRouteParams } from './navigationState';

const app = 'app.zelfor.client://';
/**
 * Index 1 puts the conversation above Home, so that there is a screen to go back to. The same
 * params stand at three levels because merging copies them outwards; Home has no routes inside and
 * gets an empty object.
 */
const roomAbove = (params: object) => ({
  routes: [
    {
      name: 'HomeStack',
      params,
      state: {
        index: 1,
        routes: [
          { name: 'Home', params: {} },
          { name: 'Conversation', params, state: { routes: [{ name: 'ConversationMessenger', params }] } },
        ],
      },
    },
  ],
});

test.each([
  ['a room', 'conversations/r1', { roomId: 'r1' }],
  ['a room, as a browser writes it', '/conversations/a%20b#end', { roomId: 'a b' }],
  [
    'the return from a form, without what a stranger added',
    'conversations/r1?kizeoFormId=f&kizeoDataId=d&defaultInput=x&backOptions=y',
    { roomId: 'r1', kizeoFormId: 'f', kizeoDataId: 'd' },
  ],
])('a link to %s', (_, path, params) => {
  const state = getStateFromLink(app + path);
  expect(state).toMatchObject(roomAbove(params));
  // toMatchObject lets extra keys pass. Only this exact comparison shows that defaultInput and
  // backOptions were dropped.
  expect(state?.routes[0]?.params).toEqual(params);
});

// The first two carry the app's prefix but match no configured path, as 'conversations' lacks its
// room id; the third fails at the prefix.
test.each([`${app}auth?token=t`, `${app}conversations`, 'https://elsewhere.example/conversations/r1'])(
  '%s opens no screen',
  (link) => {
    expect(getStateFromLink(link)).toBeUndefined();
    expect(getActionFromLink(link)).toBeUndefined();
  },
);

test('a link into a running app leads to the same screen', () => {
  expect(getActionFromLink(`${app}conversations/r1`)).toMatchObject({
    type: 'NAVIGATE',
    payload: { name: 'HomeStack', params: { screen: 'Conversation', params: { roomId: 'r1' } } },
  });
});

test('parameters go outwards, the later route first, under what a route says itself', () => {
  const inner = {
    routes: [
      { name: 'A', params: { id: 1, a: 1 } },
      { name: 'B', params: { id: 2 } },
    ],
  };
  const state = { index: 0, routes: [{ name: 'Outer', params: { own: 1, a: 0 }, state: inner }, { name: 'Bare' }] };
  const merged = recursivelyMergeRouteParams(state);
  // Inside Outer, A and then B give { id: 2, a: 1 }; Outer's own params go on top, so a becomes 0.
  expect(merged.routes.map(({ params }) => params)).toEqual([{ id: 2, a: 0, own: 1 }, {}]);
  expect(state.routes[0]?.params).toEqual({ own: 1, a: 0 });
  expect(recursivelyMergeRouteParams(undefined)).toEqual({ routes: [] });
});

test('the route on screen is the innermost one', () => {
  const tabs = { index: 1, routes: [{ name: 'Chat' }, { name: 'Folder' }] };
  expect(getCurrentRouteFromState({ index: 0, routes: [{ name: 'Room', state: tabs }] })?.name).toBe('Folder');
  // Index 3 lies beyond the only route.
  expect(getCurrentRouteFromState({ index: 3, routes: [{ name: 'Room' }] })).toBeUndefined();
});
