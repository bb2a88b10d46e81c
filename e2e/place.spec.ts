/*
 * Drives the choosing, sending, changing and deleting of places through the app's screens, for two
 * people who share one room. Before each test the same documents are made, ann signs in and the
 * room is opened, so a test begins inside the room; where a colleague is needed, ben gets a page
 * of his own through openAs. Outcomes are read from the screen, from the back end or from the
 * colleague's page. Tests that change the network, the position or the permissions do so on ann's
 * browser context, after that common start.
 */
import type { Page } from '@playwright/test';
import { callAs } from '../testing/caller';
import type { Make } from '../testing/makeDocuments';
import { expect, test } from './support/app';
import { button, field, waitUntilKept } from './support/page';
import { sendPhotos } from './support/photos';

/**
 * The ids tie these documents together: the record 'crack' belongs to the schema 'snags' and the
 * room 'site', and both people are members of that room.
 */
const site: Make = ({ makePool, makeUser, makeRoom, makeSchema, makeRecord, makeMessages }) => {
  makePool({ id: 'acme' });
  makeUser({ id: 'ann', firstName: 'Ann', pools: { acme: 'owner' } });
  makeUser({ id: 'ben', firstName: 'Ben', pools: { acme: 'standard' } });
  makeSchema({ id: 'snags', poolId: 'acme', name: 'Snags' });
  makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann', 'ben'], title: 'Bridge' });
  makeRecord({ id: 'crack', schemaId: 'snags', roomId: 'site', values: { title: 'Crack in the pier' } });
  // The keys repeat the ids of the schema and the record made above, so renaming either of them
  // means renaming it here too.
  const modularObjects = { snags: { isFlagged: true, modularFolders: { crack: true } } } as const;
  makeMessages('site', [{ text: 'Look at the pier', senderId: 'ben', modularObjects }]);
};

/**
 * Place and value are optional because the record starts without a place and ends without one.
 */
type RecordWithPlace = { properties: { place?: { value?: { coords: { latitude: number } } } } };
/** Where the phones of all journeys are. */
const here = { latitude: 48.8566, longitude: 2.3522 };

const search = (page: Page) => field(page, 'Enter an address or move the map');
const enterRoom = (page: Page) => page.getByTestId('ide2e-room-card-title').tap();

async function startSending(page: Page): Promise<void> {
  await button(page, 'More options').tap();
  await button(page, 'Location').tap();
}

// The order matters: ann has to exist before she can sign in, and the room's card can be tapped
// only once she is in.
test.beforeEach(async ({ make, signIn, page }) => {
  await make(site);
  await signIn('ann');
  await enterRoom(page);
});

test('people send where they stand, and a colleague is shown the way', async ({ page, openAs }) => {
  await startSending(page);
  await expect(page.getByText('Paris, France')).toBeVisible();
  await button(page, 'Send location').tap();

  const ben = await openAs('ben');
  // The route is set on the context and not on the page, because the directions open in a popup,
  // which is a page of its own.
  await ben.context().route('https://www.google.com/**', (route) => route.fulfill({ body: 'The way' }));
  await enterRoom(ben);
  await button(ben, 'Open map').tap();
  // The wait begins before the tap, since a popup that opened earlier than the listener would be
  // missed.
  const opening = ben.waitForEvent('popup');
  await button(ben, 'Directions').tap();
  expect((await opening).url()).toContain('destination=48.8566%2C2.3522');
});

test('a record gets its place from the map, another one from a search, and none in the end', async ({
  page,
  backEnd,
  finger,
}) => {
  // Reads the record afresh on each call, so that it can be polled; a record without a place gives
  // undefined.
  const readPlace = async () => {
    const { properties } = (await backEnd.read('modularFolders-projection-2n/crack')) as unknown as RecordWithPlace;
    return properties.place?.value;
  };
  await button(page, 'Open folder').tap();
  const place = page.getByTestId('ide2e-modularFolder-place');
  await place.tap();
  await expect(page.getByText('Paris, France')).toBeVisible();
  await finger.down({ x: 200, y: 300 });
  await finger.move({ x: 200, y: 420 });
  // Whoever doesn't come to rest throws the map further.
  await finger.move({ x: 200, y: 420 }, 100);
  await finger.up();
  await button(page, 'Confirm location').tap();
  await expect(place).toContainText('Paris, France');
  // Dragging the map 120 pixels down brings ground further north to its middle, so the latitude
  // must grow. The address still reads "Paris, France" after so short a way, so only the number
  // proves the drag: it has to pass 48.8566 + 0.0003 = 48.8569, which the starting point does not.
  await expect.poll(async () => (await readPlace())?.coords.latitude).toBeGreaterThan(here.latitude + 0.0003);

  await place.tap();
  await button(page, 'Edit').tap();
  await search(page).fill('lyon');
  await page.getByText('Lyon, France').tap();
  await button(page, 'Confirm location').tap();
  await expect(place).toContainText('Lyon, France');

  await place.tap();
  await button(page, 'Edit').tap();
  await button(page, 'Delete').tap();
  await button(page, 'Confirm').tap();
  await expect(place).toContainText('Select');
  await expect.poll(readPlace).toBeFalsy();
});

test('a photo that knows no place is given one, which colleagues find on it', async ({ page, backEnd, openAs }) => {
  const ben = await openAs('ben');
  await sendPhotos(backEnd, 'The crack');
  await button(page, 'Open map').tap();
  await expect(page.getByText('Paris, France')).toBeVisible();
  // Whoever is choosing goes on, though somebody else was quicker.
  const messages = (await backEnd.readAll('messages-projection-2n')) as { id: string; type?: string }[];
  // Sending gave the message its id, so it is looked up by its type.
  const messageId = messages.find(({ type }) => type === 'image')?.id;
  // Ben gives the photo another place while ann still has the map open; her own confirmation has
  // to work all the same.
  const place = { roomId: 'site', messageId, geolocation: { coords: { latitude: 1, longitude: 2 } } };
  expect(await callAs(backEnd, 'ben', 'updateMessageAttachmentGeolocation', place)).toMatchObject({ status: 200 });
  await expect(button(page, 'Open map')).toHaveCount(1);
  await button(page, 'Confirm location').tap();

  await enterRoom(ben);
  await button(ben, 'Open media').tap();
  // Looked for within the dialog, as a button of the same name behind it would make two matches,
  // and Playwright refuses to tap then.
  await ben.getByRole('dialog').getByRole('button', { name: 'Open map' }).tap();
  await expect(button(ben, 'Directions')).toBeVisible();
});

test('without network, people send where they stand, and are told that nothing can be looked up', async ({
  page,
  context,
}) => {
  // This has to come before the network goes: from then on the page can use only what is already
  // on the device.
  await waitUntilKept(page);
  await context.setOffline(true);
  await startSending(page);
  // No address can be looked up offline, so the position itself stands in for it, latitude first,
  // both on the map and in the sent message.
  const coordinates = '48.8566, 2.3522';
  await expect(page.getByText(coordinates)).toBeVisible();
  await search(page).fill('Lyon');
  await expect(page.getByText('Connect to the internet for more results')).toBeVisible();
  await search(page).blur();
  await button(page, 'Send location').tap();
  await expect(button(page, 'Open map')).toContainText(coordinates);
});

test('a phone that finds itself late still shows where it is', async ({ page, context }) => {
  // With null the browser reports the position as unavailable, so there is nothing to send yet.
  await context.setGeolocation(null);
  await startSending(page);
  await expect(button(page, 'Send location')).toBeDisabled();
  // The pause makes the position arrive well after the screen first asked for it. The screen is
  // not opened again afterwards, so it must notice the position by itself.
  await page.waitForTimeout(1500);
  await context.setGeolocation(here);
  await expect(page.getByText('Paris, France')).toBeVisible();
  await expect(button(page, 'Send location')).toBeEnabled();
});

test('who keeps their position to themselves sends a place by its address', async ({ page, context }) => {
  // Clearing takes away every permission that was granted, so notifications are granted again and
  // only the position stays withheld.
  await context.clearPermissions();
  await context.grantPermissions(['notifications']);
  await startSending(page);
  await expect(page.getByText('Authorize access to your location')).toBeVisible();
  await page.touchscreen.tap(200, 200);
  // This also passes if the text never appeared.
  await expect(page.getByText('Loading your current position')).toBeHidden();
  await expect(button(page, 'Send location')).toBeDisabled();
  await search(page).tap();
  // The address is left unfinished on purpose: "tan" has to be completed to "Tanneurs" by the
  // search, which the sent message shows at the end.
  await page.keyboard.type('14 rue des tan');
  await page.keyboard.press('Enter');
  await button(page, 'Send location').tap();
  await expect(button(page, 'Open map')).toContainText(/14 rue des Tanneurs/i);
});
