/*
 * Runs usePlaceSelection without a real map and checks what becomes of a chosen place when the
 * panel is left or locked. The first table interrupts a confirmation that still waits for the
 * address; the second locks the answers while a place is being chosen. The stored place is quay
 * and the searched one is depot, so the result tells which of the two was used.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { MapDisplayerHandle } from '../displayer';
import { usePlaceSelection } from './usePlaceSelection';

// The hook imports this module through askToDeleteLocation. No test here asks for a deletion, so
// an empty module is enough.
jest.mock('shared/components/confirmationAlert', () => ({}));
const quay = { coords: { latitude: 48, longitude: 2 } };
const depot = { coords: { latitude: 49, longitude: 2 } };

type Selection = ReturnType<typeof usePlaceSelection>;

async function renderSelection(defaultValue?: typeof quay) {
  const [onSubmit, onClose] = [jest.fn(), jest.fn()];
  const { result, rerender } = await renderHook(
    ({ isEditable }: { isEditable: boolean }) =>
      usePlaceSelection({
        defaultValue,
        centerOnCurrentLocation: false,
        isEditable,
        isOnlyEditable: false,
        onSubmit,
        onClose,
      }),
    { initialProps: { isEditable: true } },
  );
  // Rendering again with isEditable false is how a colleague's lock reaches the hook; both mocks
  // stay the same ones.
  return { result, onSubmit, onClose, lock: () => rerender({ isEditable: false }) };
}

test.each<[string, (selection: Selection, lock: () => unknown) => unknown, (typeof depot)[]]>([
  ['is handed over once its address has come', () => {}, [depot]],
  ['is not when its editing is cancelled meanwhile', (selection) => selection.cancelEditing(), []],
  ['is not when its panel is closed meanwhile', (selection) => selection.close(), []],
  ['is not when a colleague locks the answers meanwhile', (_, lock) => lock(), []],
])('a confirmed place %s', async (_, leave, expected) => {
  const { result, onSubmit, lock } = await renderSelection(quay);
  let name = () => {};
  // The promise stays pending until name() is called, which leaves room to act between the
  // confirmation and the arrival of the address. Calling whenNamed swaps the empty name for the
  // resolver.
  const whenNamed = () => new Promise<void>((resolve) => (name = resolve));
  const map: MapDisplayerHandle = { focusOnLocation() {}, whenNamed };
  result.current.map.current = map;
  await act(async () => result.current.startEditing());
  await act(async () => result.current.search(depot));
  // The void matters: without it act would wait for confirm, which itself waits for name() further
  // down, and the test would hang.
  await act(async () => void result.current.confirm());
  await act(async () => void (await leave(result.current, lock)));
  await act(async () => name());
  // One call with depot flattens from [[depot]] to [depot], and no call at all gives [].
  expect(onSubmit.mock.calls.flat()).toEqual(expected);
});

test.each([
  ['shows the stored one', quay, 0],
  ['closes without any', undefined, 1],
])('a place that is being chosen while a colleague locks the answers %s', async (_, stored, closings) => {
  const { result, onClose, lock } = await renderSelection(stored);
  await act(async () => result.current.startEditing());
  await act(async () => result.current.search(depot));
  await lock();
  // With quay stored the edit falls back to it and the panel stays open; with nothing stored the
  // location is undefined and onClose has run once.
  expect(result.current).toMatchObject({ isEditing: false, location: stored });
  expect(onClose).toHaveBeenCalledTimes(closings);
});
