import type { Page } from '@playwright/test';
import sharp from 'sharp';
import type { BackEnd } from '../testing/backEnd';
import { callAs } from '../testing/caller';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { button } from './support/page';
import { makeSite, openRoom } from './support/site';

type Place = readonly [latitude: number, longitude: number];

const at = ([latitude, longitude]: Place) => ({ coords: { latitude, longitude } });
const lille: Place = [50.6353, 3.0522];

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
    makers.makeRoom({ id: title, title, poolId: 'acme', memberIds: ['ann'], values: { geolocation: at(place) } });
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
  await make(makeRooms);
  await signIn('ann');
  await button(page, 'Open map').tap();

  for (const title of ['Polar station', 'Reef, west', 'Reef, east', 'Buoy', 'Harbour']) {
    await search(page).fill(title);
    await expect(marker(page, title)).toBeInViewport({ ratio: 1 });
  }
  await marker(page, 'Harbour').tap();
  await page.getByTestId('ide2e-room-marker').getByText('Welcome to Harbour').tap();
  await expect(page.getByText('Welcome to Harbour', { exact: true }).last()).toBeInViewport();
  await page.goBack();
  await expect(search(page)).toHaveValue('Harbour');

  // No map is near enough to tell these apart.
  await search(page).fill('flat');
  await cluster(page, 3).tap();
  await expect(page.getByText('Conversations - 3')).toBeVisible();
  await page.getByText('Welcome to Flat 2').last().tap();
  await expect(page.getByText('Conversations - 3')).toBeHidden();
  await expect(page.getByRole('tab', { name: 'PhotoTab' })).toBeVisible();
});

const spots: Readonly<Record<string, Place | undefined>> = {
  'West wall': lille,
  'West window': lille,
  'North wall': [50.637, 3.0522],
  'No idea where': undefined,
};

async function sendPhotos(backEnd: BackEnd): Promise<void> {
  const color = { create: { width: 800, height: 600, channels: 3, background: 'orange' } } as const;
  const photo = new Blob([new Uint8Array(await sharp(color).jpeg().toBuffer())]);
  for (const [content, place] of Object.entries(spots)) {
    const form = new FormData();
    const caption = [{ type: 'text', content }];
    const coords = place && at(place).coords;
    form.append('data', JSON.stringify({ roomId: 'site', optimisticId: content, caption, coords }));
    form.append('photo.jpg', photo, 'photo.jpg');
    expect(await callAs(backEnd, 'ben', 'sendOneshotImage', form)).toMatchObject({ status: 200 });
  }
}

const carousel = (page: Page) => page.getByRole('dialog').filter({ has: button(page, 'Share') });

test('photos are looked at where they were taken', async ({ backEnd, make, page, signIn }) => {
  await make(makeSite);
  await backEnd.createAccount({ userId: 'ben' });
  await sendPhotos(backEnd);
  await signIn('ann');
  await openRoom(page);
  await page.getByRole('tab', { name: 'PhotoTab' }).tap();
  await button(page, 'View map').tap();
  await button(page, 'Open media').tap();
  await expect(carousel(page)).toContainText('North wall');
  await button(page, 'close').tap();
  await cluster(page, 2).tap();
  await expect(carousel(page)).toContainText(/West w/);
  await button(page, 'close').tap();
  await expect(carousel(page)).toHaveCount(0);
});
