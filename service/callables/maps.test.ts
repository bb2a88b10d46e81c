/*
 * Checks the overlay calls and the address lookups against one running service with three
 * signed-in users: an owner, a standard member and the owner of a different workspace. The overlay
 * tests look at the whole collection, so they need it empty at their start. The first one deletes
 * what it adds, and the refused uploads must add nothing.
 */
import { randomUUID } from 'node:crypto';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Caller, signIn } from '../../testing/caller';
import { typedDocuments } from '../documents/typedDocuments';
import { createMakers } from '../makers';
import { type Service, startService } from '../service';

const dataFolder = mkdtempSync(join(tmpdir(), 'maps-'));
/**
 * Keyed by user id and filled in `beforeAll`, so it can be used inside the tests but not while
 * they are being declared.
 */
const callers: Record<string, Caller> = {};
let service: Service;

/**
 * Puts `v69-` before the name. The payload is either a plain object or, for uploads, a form.
 */
const call = (who: string, name: string, payload: unknown) => (callers[who] as Caller).call(`v69-${name}`, payload);
const overlays = () => typedDocuments(service.documents).collection('mapOverlays-projection-38').find();

beforeAll(async () => {
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  const make = createMakers(typedDocuments(service.documents), { startAt: new Date() });
  make.makePool({ id: 'pool' });
  make.makePool({ id: 'elsewhere' });
  make.makeUser({ id: 'owner', pools: { pool: 'owner' } });
  make.makeUser({ id: 'ann', pools: { pool: 'standard' } });
  // Has the highest role, but elsewhere: its refusals show that a role counts in its own
  // workspace.
  make.makeUser({ id: 'stranger', pools: { elsewhere: 'owner' } });
  for (const userId of ['owner', 'ann', 'stranger']) {
    service.identity.createAccount({ userId });
    callers[userId] = await signIn(service.url, service.identity.createCustomToken(userId));
  }
});
afterAll(async () => {
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

/**
 * Sends a form with several parts: the fields as JSON under `data`, and the file as a part of its
 * own. Uploads get a fresh request id unless a test passes one to repeat it.
 */
function add(who: string, content: string | Uint8Array, requestId: string = randomUUID()) {
  const form = new FormData();
  form.append('data', JSON.stringify({ requestId, poolId: 'pool', name: 'Pipes' }));
  form.append('pipes.kml', new Blob([content as BlobPart]), 'pipes.kml');
  return call(who, 'addMapOverlay', form);
}
const kml = '<?xml version="1.0"?>\n<kml xmlns="http://www.opengis.net/kml/2.2"><Document/></kml>';

test('who runs a workspace gives its maps overlays and takes them away', async () => {
  expect(await add('owner', kml, 'pipes')).toMatchObject({ status: 200 });
  // The same request id again. The upload is refused, and the check below finds a single overlay.
  expect(await add('owner', kml, 'pipes')).toMatchObject({ status: 409 });
  const [overlay, ...others] = overlays();
  expect(others).toEqual([]);
  // The file is split off because its address is not known beforehand.
  const { file, ...rest } = overlay?.fields ?? {};
  expect(rest).toMatchObject({ poolId: 'pool', name: 'Pipes' });
  // A function, because the file is fetched twice: once while the overlay exists and once after
  // its deletion, when 404 is expected.
  const download = () => fetch(file?.downloadUrl ?? '');
  expect(await (await download()).text()).toBe(kml);

  const mapOverlayId = overlay?.path.split('/').at(-1);
  // Has to come before the owner's deletion. For an overlay that is gone the call answers 200
  // without asking for a right.
  for (const who of ['ann', 'stranger']) {
    expect(await call(who, 'deleteMapOverlay', { mapOverlayId })).toMatchObject({ status: 403 });
  }
  expect(await call('owner', 'deleteMapOverlay', { mapOverlayId })).toMatchObject({ status: 200 });
  expect([overlays(), (await download()).status]).toEqual([[], 404]);
});

// Each row has one reason to be refused. The first two send a valid file, so the 403 is due to the
// user. The last pads a valid file with spaces to 10,000,001 bytes, one more than is taken, so the
// 413 is due to its size.
test.each([
  ['from a member without that right', 'ann', kml, 403],
  ['from another workspace', 'stranger', kml, 403],
  ['that is zipped', 'owner', 'PK\u0003\u0004', 415],
  ['that is something else', 'owner', '<html><body>Not found</body></html>', 415],
  ['that no phone could draw', 'owner', kml.padEnd(10_000_001), 413],
])('no overlay is taken %s', async (_case, who, content, status) => {
  expect(await add(who, content)).toMatchObject({ status });
  // A status alone would not show whether an overlay had been stored before the refusal.
  expect(overlays()).toEqual([]);
});

test('a place keeps its coordinates and gets an address, if there is one', async () => {
  const name = async (latitude: number, longitude: number) =>
    (await call('ann', 'reverseGeocode', { coords: { latitude, longitude }, language: 'fr-FR' })).result;
  const description = 'Roubaix, France';
  expect(await name(50.69, 3.18)).toMatchObject({
    coords: { latitude: 50.69, longitude: 3.18 },
    address: { description },
  });
  // A point in the open Atlantic: having no address is answered with null, not with an error.
  expect(await name(40, -40)).toBeNull();
  expect((await call('ann', 'geocode', { address: 'Roubaix' })).result).toMatchObject({ address: { description } });
  // A text that matches no place is answered in the same way.
  expect((await call('ann', 'geocode', { address: 'xyzzy' })).result).toBeNull();
});
