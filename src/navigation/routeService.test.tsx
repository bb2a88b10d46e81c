/*
 * Checks how a screen reads and changes its parameters, with the library's own navigation state
 * instead of a mock. Two plain stacks are nested: the outer one holds the route "Parent", the
 * inner one the screen under test, with a conversation context between them. While it renders,
 * that screen leaves its service in a variable of the module, where the tests pick it up after
 * `show`.
 */
import {
  createNavigatorFactory,
  NavigationContainer,
  StackRouter,
  useNavigationBuilder,
} from '@react-navigation/native';
import { act, render } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { ConversationNavigationContext, type RouteService, useNavigationLayoutEffect, useRouteService } from '.';

type RoomParams = { roomId: string; isNew?: boolean; text?: string | null };

let service: RouteService<RoomParams>;
const effect = jest.fn();

function Screen() {
  service = useRouteService<RoomParams>();
  useNavigationLayoutEffect((_, { route }) => effect(route.params));
  return null;
}

/** Shows its only screen, without an animation to wait for. */
function Stack({ children }: PropsWithChildren) {
  const { state, descriptors, NavigationContent } = useNavigationBuilder(StackRouter, { children });
  return <NavigationContent>{state.routes.map(({ key }) => descriptors[key]?.render())}</NavigationContent>;
}
const Outer = createNavigatorFactory(Stack)();
const Inner = createNavigatorFactory(Stack)();

/** The screen under a route "Parent" of the app's root. */
const show = (name: string, params?: RoomParams) =>
  render(
    <NavigationContainer>
      <Outer.Navigator>
        <Outer.Screen name="Parent">
          {() => (
            <ConversationNavigationContext value={{ roomId: 'around' }}>
              <Inner.Navigator>
                <Inner.Screen name={name} component={Screen} initialParams={params} />
              </Inner.Navigator>
            </ConversationNavigationContext>
          )}
        </Outer.Screen>
      </Outer.Navigator>
    </NavigationContainer>,
  );

test('a screen reads and changes its own parameters', async () => {
  await show('Map', { roomId: 'a', isNew: false, text: null });
  // Only null and undefined give way to a fallback: `false` is a value and stays, while the null
  // of `text` becomes "none".
  expect(service.getParam('isNew', true)).toBe(false);
  expect(service.getParam('text', 'none')).toBe('none');
  // Forgets the run for the first parameters, so that only the one caused by the change is
  // counted.
  effect.mockClear();
  await act(async () => service.setParams({ roomId: 'b' }));
  expect(service.getParams()).toEqual({ roomId: 'b', isNew: false, text: null });
  expect(effect.mock.calls).toEqual([[{ roomId: 'b', isNew: false, text: null }]]);
});

test('a tab of a conversation reads those of the conversation, whatever its own', async () => {
  // The route says "own" and the context "around". The name is on the list of conversation routes,
  // so the context wins.
  await show('ConversationMessenger', { roomId: 'own' });
  expect(service.getParam('roomId')).toBe('around');
});

test('the route around takes parameters, where there is one', async () => {
  await show('Map');
  // The parent of the inner stack's screen is the outer stack, whose only route is "Parent". The
  // change has to arrive there, not on "Map".
  const parent = service.navigation.getParent();
  await act(async () => service.setParentParams({ roomId: 'c' }));
  expect(parent?.getState().routes).toMatchObject([{ name: 'Parent', params: { roomId: 'c' } }]);
});
