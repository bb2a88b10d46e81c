/*
 * Offers two tasks on window that ask for clusters among 5,000 markers, once through the app's
 * functions and once straight from the index they are kept in. Both go through the same twelve
 * views, and the index is built beforehand, so its making is in neither time.
 */
import type { Bounds } from 'shared/components/map/view/bounds';
import { findClusters, findWithinBounds, groupMarkers } from 'shared/components/map/view/clusters/groupMarkers';
import type { MapMarker } from 'shared/components/map/view/types';
import { placeSites } from '../../e2e/support/placeSites';

const options = { Radius: 43, maxZoom: 20 };
const markers = placeSites(5000).map(
  (coords, at) => ({ key: `${at}`, element: { geolocation: { coords } }, clusterAffiliation: 'room' }) as MapMarker,
);
const groups = groupMarkers(markers, options);
const index = groups.withAffiliation.get('room');

/** What a phone shows around a town, from far away to its streets. */
const views = Array.from({ length: 12 }, (_, at) => {
  // The reach halves with each zoom: 180 / 2 ** 5 = 5.625 degrees to each side at zoom 5, and
  // about 0.003 at zoom 16.
  const [zoom, reach] = [at + 5, 180 / 2 ** (at + 5)];
  return { zoom, bounds: [3.06 - reach, 50.63 - reach, 3.06 + reach, 50.63 + reach] as Bounds };
});
const widen = ([west, south, east, north]: Bounds): Bounds => {
  // Adds half the width and height on each side: from 0 to 10 becomes from -5 to 15, twice as
  // wide.
  const [width, height] = [(east - west) / 2, (north - south) / 2];
  return [west - width, south - height, east + width, north + height];
};

function time(work: (view: (typeof views)[number]) => unknown): number {
  const startedAt = performance.now();
  for (let round = 0; round < 20; round += 1) for (const view of views) work(view);
  // The mean of 240 calls, 20 rounds over 12 views.
  return (performance.now() - startedAt) / 20 / views.length;
}

window.tasks = {
  findClusters: () =>
    time(({ bounds, zoom }) => [findClusters(groups, bounds, zoom), findWithinBounds(groups, bounds, options)]),
  // The second question asks at 21, one above the maxZoom of the options.
  askLibrary: () =>
    time(({ bounds, zoom }) => [index?.getClusters(widen(bounds), zoom), index?.getClusters(bounds, 21)]),
};
