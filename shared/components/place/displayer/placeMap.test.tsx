/*
 * Drives PlaceMap through a fake map and a fake address search, and watches which place its owner
 * ends up with. A test reports regions as the map would, answers searches in an order of its
 * choice and moves the clock on by hand. Picker holds the location in state and copies it to the
 * outer variable place, so each change goes through a real render before it is compared.
 */
import { act, render } from '@testing-library/react-native';
import type { MapViewProps, Region } from 'platform/mapView/contract';
import { createRef, useState } from 'react';
import type { Geolocation } from 'shared/core/domain/geolocation';
import type { Coordinates } from 'shared/core/runtime/helpers';
import type { MapDisplayerHandle } from './MapDisplayer';
import { PlaceMap } from './PlaceMap';
import { closeRegion, wideRegion } from './regions';

/**
 * The props of the latest render, so that a test calls the current onRegionChange and not an
 * outdated one.
 */
let mockMap: MapViewProps;
const mockMoveTo = jest.fn();
/**
 * What the map says when it is asked where it is. While undefined, it gives no position and
 * confirming has nothing to settle.
 */
let mockRegion: Region | undefined;
jest.mock('platform/mapView', () => ({
  MapView(props: MapViewProps) {
    mockMap = props;
    // The factory can't reach the imported React, so it fetches the hook itself to fill the ref
    // that PlaceMap calls.
    jest.requireActual<typeof import('react')>('react').useImperativeHandle(props.ref, () => ({
      moveTo: mockMoveTo,
      fitToCoordinates() {},
      panTo() {},
      getPosition: async () => mockRegion && mockPosition(mockRegion),
    }));
    return null;
  },
  MarkerView: () => null,
}));
/** By latitude: what the search for an address waits for. */
const mockAddresses = new Map<number, (description?: string) => void>();
jest.mock('shared/core/backend/api', () => ({
  Api: {
    reverseGeocode: ({ coords }: { coords: Coordinates }) =>
      new Promise((resolve) => {
        // A search stays open until its latitude is answered. Without a description it resolves to
        // null, as when no address is found.
        mockAddresses.set(coords.latitude, (description) =>
          resolve(description ? { coords, address: { description } } : null),
        );
      }),
  },
}));

const at = (latitude: number): Coordinates => ({ latitude, longitude: 2 });
const quay: Geolocation = { coords: at(48), address: { description: 'Quai X' } };
const handle = createRef<MapDisplayerHandle>();
let place: Geolocation | undefined;

function Picker({ start, isEditing }: { start?: Geolocation; isEditing: boolean }) {
  const [location, setLocation] = useState(start);
  place = location;
  // Comes into play only when Picker starts without a place, since PlaceMap otherwise opens close
  // to the location.
  const region = wideRegion(at(46));
  return (
    <PlaceMap ref={handle} location={location} setLocation={setLocation} isEditing={isEditing} startRegion={region} />
  );
}

const mockPosition = (region: Region) => ({ region, northEast: at(0), southWest: at(0), zoom: 1 });
const show = (region: Region) => act(async () => mockMap.onRegionChange?.(mockPosition(region)));
const moveTo = (latitude: number) => show(closeRegion(at(latitude)));
/**
 * Does nothing if no search was started for that latitude.
 */
const name = (latitude: number, description?: string) => act(async () => mockAddresses.get(latitude)?.(description));
const pass = (milliseconds: number) => act(async () => jest.advanceTimersByTimeAsync(milliseconds));

beforeEach(() => {
  jest.useFakeTimers();
  mockRegion = undefined;
  mockAddresses.clear();
});
afterEach(() => jest.useRealTimers());

// The answers come in reverse order: 50 gets its address first, and the later one for 49 must not
// bring the old place back.
test('the place is where the map was moved last, whichever address comes first', async () => {
  await render(<Picker start={quay} isEditing />);
  await moveTo(49);
  // The coordinates count at once, before any address is known.
  expect(place).toEqual({ coords: at(49) });
  await moveTo(50);
  await name(50, 'Rue Y');
  await name(49, 'Rue late');
  expect(place).toEqual({ coords: at(50), address: { description: 'Rue Y' } });
});

test('whoever waits for the address finds it with the place', async () => {
  await render(<Picker start={quay} isEditing />);
  await moveTo(49);
  const found = handle.current?.whenNamed().then(() => place);
  await name(49, 'Rue Y');
  expect(await found).toEqual({ coords: at(49), address: { description: 'Rue Y' } });
});

// The last report said 49 while the map itself says 50, which is how a glide looks before it is
// reported.
test('who confirms while the map still glides gets the place that they see', async () => {
  await render(<Picker start={quay} isEditing />);
  await moveTo(49);
  mockRegion = closeRegion(at(50));
  const found = handle.current?.whenNamed().then(() => place);
  // Lets the position arrive and the search for 50 begin, since an answer given earlier would find
  // nobody waiting.
  await pass(0);
  await name(50);
  expect(await found).toEqual({ coords: at(50) });
});

// The target has the same coordinates as the earlier move, so only dropping the pending search
// keeps 'Rue late' away from it.
test('a place that was searched for stays, though the address of an earlier move comes and the map settles', async () => {
  await render(<Picker start={quay} isEditing />);
  await moveTo(49);
  await act(async () => handle.current?.focusOnLocation({ coords: at(49) }));
  await name(49, 'Rue late');
  expect(place).toEqual({ coords: at(49) });
});

// The tolerated differences vary: 0.000005 degrees for a pixel, 85 for a place at 90, and 180
// against -180, which are the same meridian.
test.each<[string, { isEditing: boolean; region: Region; start?: Geolocation }]>([
  ['it is only looked at', { isEditing: false, region: closeRegion(at(49)), start: quay }],
  ['the map missed it by a pixel', { isEditing: true, region: closeRegion(at(48.000005)), start: quay }],
  ['the map ends short of the pole', { isEditing: true, region: closeRegion(at(85)), start: { coords: at(90) } }],
  [
    'it lies on the date line, from either side',
    {
      isEditing: true,
      region: closeRegion({ latitude: 1, longitude: 180 }),
      start: { coords: { latitude: 1, longitude: -180 } },
    },
  ],
  ['nobody has moved the map that started somewhere', { isEditing: true, region: wideRegion(at(46)) }],
])('the place does not change when %s', async (_, { isEditing, region, start }) => {
  await render(<Picker start={start} isEditing={isEditing} />);
  await show(region);
  // Compares identity, so even an equal copy of the place would count as a change.
  expect(place).toBe(start);
});

// The map may count on past 180, and the place is brought back into range: 181.5 - 360 = -178.5.
test('who crosses the date line finds a place there', async () => {
  await render(<Picker start={quay} isEditing />);
  await show(closeRegion({ latitude: 1, longitude: 181.5 }));
  expect(place).toEqual({ coords: { latitude: 1, longitude: -178.5 } });
});

// A move by the program mutes reports for 1100 ms. The report of 49 is remembered but changes
// nothing at first. When the time is up it is compared with the place at 48 and taken as a move.
test('what the map passes on its way to a place is no move, but where somebody takes it next is', async () => {
  await render(<Picker start={quay} isEditing />);
  await act(async () => handle.current?.focusOnLocation(quay));
  await moveTo(49);
  expect(place).toBe(quay);
  await pass(1100);
  expect(place).toEqual({ coords: at(49) });
});

// A span of 0.001 is kept as it is, while 0.5 is narrowed to 0.0025.
test('a map that shows less than a few streets keeps its zoom, a wider one comes closer', async () => {
  await render(<Picker start={quay} isEditing />);
  for (const [span, expected] of [
    [0.001, 0.001],
    [0.5, 0.0025],
  ] as const) {
    // Sets the zoom that the next focus starts from. The second round falls into the muted time of
    // the first, but the region is still remembered.
    await show({ ...at(48), latitudeDelta: span, longitudeDelta: span });
    await act(async () => handle.current?.focusOnLocation(quay));
    expect(mockMoveTo).toHaveBeenLastCalledWith({ ...at(48), latitudeDelta: expected, longitudeDelta: expected }, 0);
  }
});
