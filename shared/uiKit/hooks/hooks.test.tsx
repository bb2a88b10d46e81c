/*
 * Checks the hooks by drawing them again with chosen values and counting what runs, what is drawn
 * and which handlers are asked. The mesh context is read by two memoized components, so that only
 * the context itself can make them draw again. For the back button, a real stack navigator runs
 * over a list of handlers that stands in for the phone, and the screens and the sheet note their
 * names in a shared array.
 */
import { createNavigationContainerRef, NavigationContainer, StackActions } from '@react-navigation/native';
import { createStackNavigator } from '@react-navigation/stack';
import { act, render, renderHook } from '@testing-library/react-native';
import { memo } from 'react';
import { BackHandler, Text } from 'react-native';
import {
  createMeshContext,
  useAndroidBackHandler,
  useCallbackRealtime,
  useEffectRealtime,
  useInputDefaultValueBehavior,
  useMeshContext,
  useMeshContextSetup,
  useUpdate,
} from '.';

test('an effect on updates never runs after the first drawing', async () => {
  const effect = jest.fn();
  const { rerender } = await renderHook(({ value }: { value: number }) => useUpdate(effect, [value]), {
    initialProps: { value: 1 },
  });
  // Equal dependencies are compared one by one, so the new array around them doesn't count as a
  // change.
  await rerender({ value: 1 });
  expect(effect).not.toHaveBeenCalled();
  await rerender({ value: 2 });
  expect(effect).toHaveBeenCalledTimes(1);
});

test('live values are the latest ones, and make nothing start again', async () => {
  const runs: unknown[] = [];
  const { result, rerender } = await renderHook(
    ({ room, count }: { room: string; count: number }) => {
      // The void keeps the length that push returns from being taken for the effect's cleanup.
      useEffectRealtime(([latest]) => void runs.push([room, latest]), [room], [count]);
      return useCallbackRealtime(([latest], name: string) => `${name} ${latest}`, [room], [count]);
    },
    { initialProps: { room: 'a', count: 1 } },
  );
  const first = result.current;
  await rerender({ room: 'a', count: 2 });
  expect(result.current).toBe(first);
  // The function from the first drawing reads its live values when it is called, hence 2 and not
  // 1. The effect has no entry for that 2, as the room stayed the same.
  expect(first('Ada')).toBe('Ada 2');
  await rerender({ room: 'b', count: 3 });
  expect(result.current).not.toBe(first);
  expect(runs).toEqual([
    ['a', 1],
    ['b', 3],
  ]);
});

test("a field takes over a colleague's text unless somebody is typing", async () => {
  const { result, rerender } = await renderHook(useInputDefaultValueBehavior, { initialProps: 'C25' });
  const read = () => result.current[0];
  await rerender('C30');
  expect(read()).toBe('C30');
  await act(async () => result.current[1]('C35'));
  await rerender('C40');
  expect(read()).toBe('C35');
  // Leaving the field only ends the typing. C35 stays until the stored text changes again, and
  // C40, which came in between, is never shown.
  await act(async () => result.current[2].onBlur());
  expect(read()).toBe('C35');
  await rerender('C50');
  expect(read()).toBe('C50');
});

const Site = createMeshContext<{ room: string; count: number }>();
/**
 * Counted for the whole module and not reset, so the numbers expected below are totals since the
 * first drawing.
 */
const drawings = { room: 0, count: 0 };
/**
 * The selector returns a new record each time. The fields in it are compared, not the record, or
 * every change of count would draw this one too.
 */
const Room = memo(() => {
  drawings.room += 1;
  return <Text>{useMeshContext(Site, ({ room }) => ({ room })).room}</Text>;
});
const Count = memo(() => {
  drawings.count += 1;
  return <Text testID="count">{useMeshContext(Site).count}</Text>;
});
const SiteProvider = ({ count }: { count: number }) => (
  <Site value={useMeshContextSetup({ room: 'Site', count })}>
    <Room />
    <Count />
  </Site>
);

test('a reader of a mesh context is drawn again only for the part that it takes', async () => {
  const { getByTestId, rerender } = await render(<SiteProvider count={0} />);
  await rerender(<SiteProvider count={0} />);
  expect(drawings).toEqual({ room: 1, count: 1 });
  await rerender(<SiteProvider count={5} />);
  expect(drawings).toEqual({ room: 1, count: 2 });
  expect(getByTestId('count')).toHaveTextContent('5');
});

const asked: string[] = [];
const Stack = createStackNavigator();
function Screen({ route }: { route: { name: string } }) {
  // push returns the new length, so this is always true: the screen notes its name and ends the
  // search. In Sheet the same trick with "< 0" is always false, and the next handler is asked.
  useAndroidBackHandler(() => asked.push(route.name) > 0);
  return null;
}
/** Beside the navigator, where sheets are. This one leaves the press to the others. */
function Sheet({ isOpen }: { isOpen: boolean }) {
  useAndroidBackHandler(isOpen && (() => asked.push('sheet') < 0));
  return null;
}

test('the back button asks what opened last, then the screen with the focus, and no screen below it', async () => {
  const handlers: (() => boolean | null | undefined)[] = [];
  // Has to be in place before anything is drawn, because handlers are added in effects.
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_event, handler) => {
    handlers.push(handler);
    return { remove: () => void handlers.splice(handlers.indexOf(handler), 1) };
  });
  const press = async () => {
    asked.length = 0;
    // Like the phone, it asks the newest handler first and stops at the first true. It goes
    // through a copy, so a handler may remove itself meanwhile.
    await act(async () => void handlers.toReversed().some((handler) => handler() === true));
    return asked;
  };
  const navigation = createNavigationContainerRef();
  const draw = (isSheetOpen: boolean) => (
    <NavigationContainer ref={navigation}>
      <Stack.Navigator>
        <Stack.Screen name="list" component={Screen} />
        <Stack.Screen name="room" component={Screen} />
      </Stack.Navigator>
      <Sheet isOpen={isSheetOpen} />
    </NavigationContainer>
  );
  const { rerender } = await render(draw(false));
  await act(async () => navigation.dispatch(StackActions.push('room')));
  expect(await press()).toEqual(['room']);
  await rerender(draw(true));
  // The sheet brings a new function with each drawing, but subscribes only when it opens. A second
  // drawing must not change the order or add another entry.
  await rerender(draw(true));
  expect(await press()).toEqual(['sheet', 'room']);
  await rerender(draw(false));
  await act(async () => navigation.dispatch(StackActions.pop()));
  expect(await press()).toEqual(['list']);
});
