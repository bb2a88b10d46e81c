import { act, renderHook } from '@testing-library/react-native';
import type { MapDisplayerHandle } from '../displayer';
import { usePlaceSelection } from './usePlaceSelection';

jest.mock('shared/components/confirmationAlert', () => ({}));
const quay = { coords: { latitude: 48, longitude: 2 } };
const depot = { coords: { latitude: 49, longitude: 2 } };

type Selection = ReturnType<typeof usePlaceSelection>;

test.each<[string, (selection: Selection) => void, (typeof depot)[]]>([
  ['is handed over once its address has come', () => {}, [depot]],
  ['is not when its editing is cancelled meanwhile', (selection) => selection.cancelEditing(), []],
  ['is not when its panel is closed meanwhile', (selection) => selection.close(), []],
])('a confirmed place %s', async (_, leave, expected) => {
  const onSubmit = jest.fn();
  const { result } = await renderHook(() =>
    usePlaceSelection({
      defaultValue: quay,
      centerOnCurrentLocation: false,
      isEditable: true,
      isOnlyEditable: false,
      onSubmit,
      onClose() {},
    }),
  );
  let name = () => {};
  const whenNamed = () => new Promise<void>((resolve) => (name = resolve));
  const map: MapDisplayerHandle = { focusOnLocation() {}, whenNamed };
  result.current.map.current = map;
  await act(async () => result.current.startEditing());
  await act(async () => result.current.search(depot));
  await act(async () => void result.current.confirm());
  await act(async () => leave(result.current));
  await act(async () => name());
  expect(onSubmit.mock.calls.flat()).toEqual(expected);
});
