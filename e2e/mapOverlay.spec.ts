/*
 * Follows a map overlay from the owner's upload to its removal, as seen by a member who has the
 * map open. The owner has no page and works by calls to the back end, while ann's page has to pick
 * up both changes without a reload. In between, the map is closed and opened again to see that the
 * overlay stays switched on.
 */
import { signIn as signInCaller } from '../testing/caller';
import { expect, test } from './support/app';

/**
 * KML writes colours as alpha, blue, green, red, so ff3b5fec is the opaque #ec5f3b that pipes
 * looks for. Coordinates put the longitude first.
 */
const kml = `<?xml version="1.0"?><kml xmlns="http://www.opengis.net/kml/2.2"><Placemark>
  <Style><LineStyle><color>ff3b5fec</color><width>4</width></LineStyle></Style>
  <LineString><coordinates>2.2,48.8 2.5,48.9</coordinates></LineString></Placemark></kml>`;

test('An overlay that the office adds can be drawn over every map of the workspace, until it is taken away', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make(({ makePool, makeUser, makeRoom }) => {
    makePool({ id: 'acme' });
    makeUser({ id: 'ann', pools: { acme: 'standard' } });
    makeUser({ id: 'owner', pools: { acme: 'owner' } });
    makeRoom({ id: 'site', poolId: 'acme', memberIds: ['ann'], title: 'Site' });
  });
  await backEnd.createAccount({ userId: 'owner' });
  const office = await signInCaller(backEnd.url, await backEnd.customToken('owner'));
  const openMap = () => page.getByRole('button', { name: 'Open map' }).tap();
  const layers = page.getByRole('button', { name: 'Menu', exact: true }).last();
  const pipes = page.locator('path[stroke="#ec5f3b"]');

  await signIn('ann');
  await openMap();
  await expect(page.getByRole('button', { name: 'My position' })).toBeVisible();
  await expect(layers).toBeHidden();

  const form = new FormData();
  form.append('data', JSON.stringify({ requestId: 'pipes', poolId: 'acme', name: 'Pipes' }));
  form.append('pipes.kml', new Blob([kml]), 'pipes.kml');
  expect(await office.call('v69-addMapOverlay', form)).toMatchObject({ status: 200 });
  await layers.tap();
  await page.getByText('Pipes', { exact: true }).tap();
  await expect(pipes).toBeVisible();

  await page.getByRole('button', { name: 'Close' }).tap();
  await openMap();
  await expect(pipes).toBeVisible();

  // The back end chose the id, so it is read back; pipes is only the requestId.
  const [overlay] = await backEnd.readAll('mapOverlays-projection-38');
  await office.call('v69-deleteMapOverlay', { mapOverlayId: overlay?.id });
  await expect(pipes).toBeHidden();
  await expect(layers).toBeHidden();
});
