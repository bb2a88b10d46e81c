/*
 * Checks which whole zoom useVisibleRegion reports on iOS, once below the highest zoom and once
 * within the tolerance of it.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { LayoutChangeEvent } from 'react-native';
import { useVisibleRegion } from './useVisibleRegion';

jest.mock('platform/device', () => ({
  device: { ...jest.requireActual('platform/device').device, operatingSystem: 'ios' },
}));

// 17.999999 + 0.001 floors to 18, the iOS maximum, and is taken as it is. 17 is computed again
// from bounds widened by the markers' reach, hence 16.
test.each([
  ['on its way', 17, 16],
  ['as close as it comes', 17.999999, 18],
])('the clusters of an iPhone whose map is %s', async (_case, cameraZoom, expected) => {
  const { result } = await renderHook(() => useVisibleRegion());
  const span = (400 * 360) / (256 * 2 ** cameraZoom);
  const corner = { latitude: 0, longitude: 2 };
  await act(async () => {
    // The size has to be known before read, which would otherwise report zoom 0 in the first case.
    result.current.onLayout({ nativeEvent: { layout: { width: 400, height: 400 } } } as LayoutChangeEvent);
    const northEast = { latitude: span, longitude: 2 + span };
    const region = { ...corner, latitudeDelta: span, longitudeDelta: span };
    result.current.read({ region, southWest: corner, northEast, zoom: cameraZoom });
  });
  expect(result.current.visible?.zoom).toBe(expected);
});
