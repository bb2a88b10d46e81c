/*
 * Looks for rooms, photos and records on the map by the place they carry, and follows them from
 * there to what they stand for. The tests put these on the back end, then find a single thing by
 * its marker and several things close together by a button that bears their number. Those numbers
 * follow from the places given to the makers, so a place added or moved there changes what the
 * tests have to expect.
 */
import type { Page } from '@playwright/test';
import sharp from 'sharp';
import { column, titleColumn } from '../service/makers';
import type { BackEnd } from '../testing/backEnd';
import { callAs } from '../testing/caller';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { button, field } from './support/page';
import { makeSite, openRoom } from './support/site';

type Place = readonly [latitude: number, longitude: number];

/**
 * The pair has the latitude first. Rooms and records want it wrapped in coords; sendPhotos takes
 * the inner part only.
 */
const at = ([latitude, longitude]: Place) => ({ coords: { latitude, longitude } });
const lille: Place = [50.6353, 3.0522];

/**
 * The edges of a map: a pole, beyond the 85 degrees or so where Web Mercator ends, two reefs
 * 0.0002 degrees apart across the 180th meridian, and a buoy whose zeros must not pass for a
 * missing place. The three flats share one point, so they stay a cluster of 3 at any zoom.
 */
const places: Readonly<Record<string, Place>> = {
  Harbour: [51.0388, 2.3742],
  'Flat 1': lille,
  'Flat 2': lille,
  'Flat 3': lille,
  'Polar station': [90, 0],
  'Reef, east': [-17.5, 179.9999],
  'Reef, west': [-17.5, -179.9999],
  Buoy: [0, 0],
};

/** With a room at each of the places, and one that has none. */
const makeRooms: Make = (makers) => {
  makeSite(makers);
  for (const [title, place] of Object.entries(places)) {
    // Buoy alone is done, so the filter by status has to leave exactly one marker.
    const values = { geolocation: at(place), status: [title === 'Buoy' ? 'DONE' : 'IN_PROGRESS'] };
    makers.makeRoom({ id: title, title, poolId: 'acme', memberIds: ['ann'], values });
    makers.makeMessage({ roomId: title, senderId: 'ben', text: `Welcome to ${title}` });
  }
};

const cluster = (page: Page, count: number) => button(page, String(count));
const marker = (page: Page, title: string) => page.getByTestId('ide2e-room-marker').and(button(page, title));
const search = (page: Page) => page.getByPlaceholder('Search').last();

test('a room is found on the map, wherever it lies, and the way back leads to the map', async ({
  make,
  page,
  signIn,
}) => {
  test.slow();
  await make(makeRooms);
  await signIn('ann');
  await button(page, 'Open map').tap();

  // A ratio of 1 wants the whole marker in view, so the map has to move to what is searched for.
  // From one reef to the other, that move crosses the 180th meridian.
  for (const title of ['Polar station', 'Reef, west', 'Reef, east', 'Buoy', 'Harbour']) {
    await search(page).fill(title);
    await expect(marker(page, title)).toBeInViewport({ ratio: 1 });
  }
  await marker(page, 'Harbour').tap();
  await page.getByTestId('ide2e-room-marker').getByText('Welcome to Harbour').tap();
  await expect(page.getByText('Welcome to Harbour', { exact: true }).last()).toBeInViewport();
  await page.goBack();
  await expect(search(page)).toHaveValue('Harbour');

  await search(page).fill('');
  await page.getByTestId('rooms-filter').tap();
  await button(page, 'Status').tap();
  await page.getByRole('radio', { name: 'Select Done' }).tap();
  await page.getByRole('dialog').getByRole('button', { name: 'Filter' }).tap();
  await expect(page.getByTestId('ide2e-room-marker')).toHaveCount(1);
  await expect(marker(page, 'Buoy')).toBeInViewport({ ratio: 1 });
  await page.getByTestId('rooms-filter').tap();
  await button(page, 'Reset').tap();

  // No map is near enough to tell these apart.
  await search(page).fill('flat');
  // Only the three flats match, though their titles have a capital, hence a cluster of 3.
  await cluster(page, 3).tap();
  await expect(page.getByText('Conversations - 3')).toBeVisible();
  await page.getByText('Welcome to Flat 2').last().tap();
  await expect(page.getByText('Conversations - 3')).toBeHidden();
  await expect(page.getByRole('tab', { name: 'PhotoTab' })).toBeVisible();
});

test('a map of many rooms shows them all, also those that come late', async ({ context, make, page, signIn }) => {
  test.slow();
  await make((makers) => {
    makeSite(makers);
    const makeLocated = (title: string, place: Place, day: number) => {
      const values = { geolocation: at(place) };
      // Date.UTC carries days over into later months: day 120 of January is 30 April. So a higher
      // number means a later room, and Flat 120 is the newest.
      const createdAt = new Date(Date.UTC(2026, 0, day));
      makers.makeRoom({ id: title, title, poolId: 'acme', memberIds: ['ann'], values, createdAt });
      makers.makeMessage({ roomId: title, senderId: 'ben', createdAt });
    };
    // The lighthouse is the oldest of these 120 rooms and far from the others, so a map that
    // stopped at the latest ones would miss it. Numbers 2 to 120 make 119 flats at one point, the
    // count on the cluster below.
    makeLocated('Lighthouse', [43.2, 5.3], 1);
    for (let number = 2; number <= 120; number += 1) makeLocated(`Flat ${number}`, lille, number);
  });
  await signIn('ann');
  await expect(page.getByText('Flat 120')).toBeVisible();
  const session = await context.newCDPSession(page);
  // Answers take at least 400 ms, while -1 leaves the throughput unlimited. This is set only once
  // the list is there, so that it is the map which has to cope with late rooms.
  const network = { offline: false, latency: 400, downloadThroughput: -1, uploadThroughput: -1 };
  await session.send('Network.emulateNetworkConditions', network);
  await button(page, 'Open map').tap();
  await expect(marker(page, 'Lighthouse')).toBeInViewport({ ratio: 1 });
  await expect(cluster(page, 119)).toBeInViewport({ ratio: 1 });
});

const crane: Place = [50.6353, 3.0595];
/**
 * Seven photos: three at one point by the crane, two in the west about 11 metres apart (0.0001
 * degrees of latitude), one alone at the north gate, and one without a place.
 */
const spots: Readonly<Record<string, Place | undefined>> = {
  'West door': [50.6354, 3.0522],
  'West wall': lille,
  'Crane, below': crane,
  'Crane, above': crane,
  'Crane, cabin': crane,
  'North gate': [50.64, 3.0522],
  'No idea where': undefined,
};

async function sendPhotos(backEnd: BackEnd): Promise<void> {
  const color = { create: { width: 800, height: 600, channels: 3, background: 'orange' } } as const;
  const photo = new Blob([new Uint8Array(await sharp(color).jpeg().toBuffer())]);
  // Sent one after the other, in the order of the table. The name of the spot is both caption and
  // optimisticId, by which the test finds a message again.
  for (const [content, place] of Object.entries(spots)) {
    const form = new FormData();
    const caption = [{ type: 'text', content }];
    // Without a place this is undefined, and JSON.stringify leaves the key out.
    const coords = place && at(place).coords;
    form.append('data', JSON.stringify({ roomId: 'site', optimisticId: content, caption, coords }));
    form.append('photo.jpg', photo, 'photo.jpg');
    expect(await callAs(backEnd, 'ben', 'sendOneshotImage', form)).toMatchObject({ status: 200 });
  }
}

const carousel = (page: Page) => page.getByRole('dialog').filter({ has: button(page, 'Share') });

test('photos are looked at where they were taken', async ({ backEnd, make, page, signIn }) => {
  test.slow();
  await make(makeSite);
  await backEnd.createAccount({ userId: 'ben' });
  await sendPhotos(backEnd);
  await signIn('ann');
  await openRoom(page);
  await page.getByRole('tab', { name: 'PhotoTab' }).tap();
  await button(page, 'View map').tap();
  // North gate is the only photo that stands alone on the map; the others with a place are behind
  // the clusters of 3 and 2.
  await button(page, 'Open media').tap();
  await expect(carousel(page)).toContainText('North gate');
  await button(page, 'close').tap();
  await expect(carousel(page)).toHaveCount(0);

  await cluster(page, 3).tap();
  await expect(carousel(page)).toContainText('Crane');
  await button(page, 'close').tap();
  await expect(carousel(page)).toHaveCount(0);
  await cluster(page, 2).tap();
  // Two photos of the cluster out of all seven, the one without a place included. Taking back West
  // wall has to lower both numbers, to 1/6, while the list is open.
  await expect(page.getByText('Photos - 2/7')).toBeVisible();
  await button(page, 'Open media').nth(1).tap();
  await expect(carousel(page)).toContainText('West');
  await button(page, 'close').tap();
  const messages = (await backEnd.readAll('messages-projection-2n')) as { id: string; optimisticId: string }[];
  const messageId = messages.find(({ optimisticId }) => optimisticId === 'West wall')?.id;
  await callAs(backEnd, 'ben', 'removeMessage', { messageId });
  await expect(page.getByText('Photos - 1/6')).toBeVisible();
});

test('a photo that was taken before, with any camera, is found on the map where that was', async ({
  make,
  page,
  signIn,
}) => {
  await make(makeSite);
  // EXIF writes degrees, minutes and seconds as fractions, with the hemisphere apart: 33° 51′ 24″
  // S is -33.8567, and 151° 12′ E is 151.2. Sharp takes the GPS tags under IFD3.
  const GPS = {
    GPSLatitudeRef: 'S',
    GPSLatitude: '33/1 51/1 24/1',
    GPSLongitudeRef: 'E',
    GPSLongitude: '151/1 12/1 0/1',
  };
  const photo = sharp({ create: { width: 2400, height: 1800, channels: 3, background: 'orange' } }).withExif({
    IFD3: GPS,
  });
  await signIn('ann');
  await openRoom(page);
  await button(page, 'More options').tap();
  const choosing = page.waitForEvent('filechooser');
  await page.getByText('Photo & Video Library').tap();
  await (await choosing).setFiles({ name: 'quay.jpg', mimeType: 'image/jpeg', buffer: await photo.jpeg().toBuffer() });
  await button(page, 'Send').last().tap();
  await expect(page.getByText('sent', { exact: true })).toBeVisible();
  await page.getByRole('tab', { name: 'PhotoTab' }).tap();
  await button(page, 'View map').tap();
  await button(page, 'Open media').tap();
  await expect(carousel(page)).toContainText('Ann Baker');
});

test("records are found on the map, and a record's own leads to the photo that was taken there", async ({
  make,
  page,
  signIn,
}) => {
  test.slow();
  await make((makers) => {
    makeSite(makers);
    const photo = (senderUserId: string, place?: Place) =>
      makers.makeAttachment('image', { senderUserId, geolocation: place && at(place) });
    const photosOf = (key: string) => column(key, key, { type: 'attachment', mode: 'gallery' });
    const elements = [
      titleColumn(),
      photosOf('before'),
      photosOf('after'),
      column('place', 'Where', { type: 'geolocation' }),
    ];
    makers.makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags', elements });
    makers.makeRoom({ id: 'pier', poolId: 'acme', memberIds: ['ann', 'ben'] });
    // Of the record's three photos only Ben's has a place, so the record's own map can only lead
    // to his.
    const values = {
      title: 'Crack',
      before: [photo('ann')],
      after: [photo('ann'), photo('ben', lille)],
      place: at(lille),
    };
    makers.makeRecord({ id: 'crack', schemaId: 'snags', roomId: 'pier', values });
    // Both stand at the crane, away from Crack, which makes the cluster of 2.
    for (const title of ['Leak', 'Rust']) {
      makers.makeRecord({ id: title, schemaId: 'snags', roomId: 'pier', values: { title, place: at(crane) } });
    }
  });
  await signIn('ann');
  await openRoom(page, 'pier');
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  await button(page, 'Snags').tap();
  await button(page, 'Open map').last().tap();
  await cluster(page, 2).tap();
  await expect(page.getByText('Reports - 2')).toBeVisible();
  await button(page, 'Rust').last().tap();
  await expect(field(page, 'Title')).toHaveValue('Rust');
  await button(page, 'Back').last().tap();
  await expect(page.getByText('Reports - 2')).toBeHidden();
  await button(page, 'Crack').last().tap();
  await page.getByTestId('ide2e-modularFolder-marker').getByText('Crack').tap();
  await button(page, 'Open map').last().tap();
  await button(page, 'Open media').last().tap();
  await expect(carousel(page)).toContainText('Ben Carter');
});
