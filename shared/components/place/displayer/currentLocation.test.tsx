/*
 * Checks how the phone's position becomes the chosen place when its address is slow. The map, the
 * position and the geocoder are mocked, and Owner keeps the place in state as a real parent would.
 */
import { act, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { formatAddress } from 'shared/core/runtime/helpers';
import { MapDisplayerCenteredOnCurrentLocation } from './MapDisplayerCenteredOnCurrentLocation';

const coords = { latitude: 48, longitude: 2 };
/**
 * Jest lifts the mock factories above the imports and lets them refer to outer variables whose
 * names start with 'mock'.
 */
const mockName = jest.fn<Promise<Geolocation>, []>();
/**
 * One constant object, because new coordinates on each render would start the effect again.
 */
const mockHere = { coordinates: coords };
jest.mock('./MapDisplayer', () => ({ MapDisplayer: () => null }));
jest.mock('../useCurrentGPSLocation', () => ({
  hasCurrentGPSLocation: () => true,
  useCurrentGPSLocation: () => mockHere,
}));
jest.mock('shared/core/geocoding', () => ({ Geocoding: { getGeolocationFromCoordinates: () => mockName() } }));

/**
 * Lets a test choose a place from outside the component.
 */
let choose: (place: Geolocation) => void;

function Owner() {
  const [place, setPlace] = useState<Geolocation>();
  choose = setPlace;
  return (
    <>
      <MapDisplayerCenteredOnCurrentLocation isEditing location={place} setLocation={setPlace} />
      <Text>{formatAddress(place)}</Text>
    </>
  );
}

test.each([
  ['takes its place', undefined, 'Quay 3'],
  ['is not put over what was chosen meanwhile', { coords, address: { description: 'Depot' } }, 'Depot'],
])('where the phone is can be sent without its address, which %s when it comes', async (_, chosen, shown) => {
  jest.useFakeTimers();
  // Holds the address back until the test resolves it.
  let answer = (_place: Geolocation) => {};
  mockName.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  await render(<Owner />);
  // 5000 ms is past the 3000 ms limit, so the bare coordinates are proposed.
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(screen.getByText('48, 2')).toBeTruthy();
  // This is another object than the one proposed, which is how the late address is turned away
  // despite equal coordinates.
  if (chosen) await act(async () => choose(chosen));
  await act(async () => answer({ coords, address: { description: 'Quay 3' } }));
  expect(screen.getByText(shown)).toBeTruthy();
  jest.useRealTimers();
});
