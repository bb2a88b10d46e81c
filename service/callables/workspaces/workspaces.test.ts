/*
 * Tests the workspace calls against a whole service that listens on a local port and keeps its
 * data in a temporary folder. The service and its two users are set up once and shared by all the
 * tests, so each workspace needs a name of its own. The first test has to run before the others,
 * because it counts on ann having no workspace yet.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Caller, signIn } from '../../../testing/caller';
import { typedDocuments } from '../../documents/typedDocuments';
import { createMakers } from '../../makers';
import { type Service, startService } from '../../service';

const dataFolder = mkdtempSync(join(tmpdir(), 'workspaces-'));
let service: Service;
let ann: Caller;
let bob: Caller;

/**
 * Looks into the service's own documents, past the calls, to see what was really stored.
 */
const read = (path: string) => service.documents.get(path)?.fields;
const call = (caller: Caller, name: string, payload = {}) => caller.call(`v69-${name}`, payload);
/**
 * The language is French with a region, which is why the names expected below are the French ones.
 */
const create = (caller: Caller, name: string) =>
  call(caller, 'createOwnWorkspace', { name, language: 'fr-FR', timeZone: 'Europe/Paris' });

beforeAll(async () => {
  // Port 0 lets the system choose a free port; the callers take the address from service.url.
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
  const make = createMakers(typedDocuments(service.documents));
  // The user document and the account are made separately and share one id, which is what the
  // token is for.
  const enter = (id: string) => {
    make.makeUser({ id });
    service.identity.createAccount({ userId: id });
    return signIn(service.url, service.identity.createCustomToken(id));
  };
  ann = await enter('ann');
  bob = await enter('bob');
});
afterAll(async () => {
  // The service has to be closed before its data folder goes.
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

test('the first workspace comes with its questions, a further one without', async () => {
  const { result: first } = await create(ann, 'bridge-works');
  expect(read(`pools/${first}`)).toMatchObject({ name: 'bridge-works', creatorId: 'ann', companyInfos: {} });
  expect(read(`schemas-projection-48/${first}-rooms`)).toMatchObject({ collection: 'room', poolId: first });
  const schemas = typedDocuments(service.documents).collection('schemas-projection-48');
  // The condition inside flatMap repeats the query for the compiler's sake: it narrows the type so
  // that index and name can be read.
  const forms = schemas
    .find({ equal: { poolId: String(first), collection: 'folder' } })
    .flatMap(({ fields }) => (fields.collection === 'folder' ? fields : []))
    .sort((one, other) => one.index - other.index);
  expect(forms.map(({ name }) => name)).toEqual([
    'Tâches',
    'Visite de chantier',
    'Contrôle sécurité',
    'Livraison',
    'Dépannage',
    'Réception',
  ]);
  const templates = typedDocuments(service.documents).collection('schemaTemplates');
  expect(templates.find({ equal: { poolId: String(first) } }).map(({ fields }) => fields.name)).toEqual([
    'Petit chantier',
  ]);
  expect(read('users/ann')?.inPools).toMatchObject({ [String(first)]: { role: 'owner' } });
  expect(read('onboarding/ann')).toMatchObject({ shouldShowPoolOnboarding: true });
  await call(ann, 'acknowledgePoolOnboarding');
  // Compares the whole document, so it also shows that clearing one flag kept the other.
  expect(read('onboarding/ann')).toEqual({ shouldShowConversationOnboarding: false, shouldShowPoolOnboarding: false });

  expect((await call(bob, 'isWorkspaceNameTaken', { name: 'bridge-works' })).result).toBe(true);
  // Bob is refused although the workspace is ann's: names are unique across all users.
  expect(await create(bob, 'bridge-works')).toMatchObject({ status: 409 });
  expect((await call(bob, 'isWorkspaceNameTaken', { name: 'road-works' })).result).toBe(false);
  expect(await create(ann, 'road-works')).toMatchObject({ status: 200 });
  expect(Object.keys(read('users/ann')?.inPools ?? {})).toHaveLength(2);
  // Still false after the second workspace, since only the first one raises the flag.
  expect(read('onboarding/ann')).toMatchObject({ shouldShowPoolOnboarding: false });
});

test('answers about the company go to the pool, from those who run it', async () => {
  const { result: poolId } = await create(ann, 'answers');
  await call(ann, 'setPoolCompanySize', { poolId, companySize: '<5' });
  await call(ann, 'setPoolCompanyIndustry', { poolId, companyIndustry: 'Gardens' });
  await call(ann, 'setPoolAcquisitionSource', { poolId, acquisitionSource: 'google' });
  // Size and industry were set by separate calls and both have to be there. 'google' is a listed
  // source and stays bare, while 'Gardens' gets the mark for own words.
  expect(read(`pools/${poolId}`)).toMatchObject({
    companyInfos: { size: '<5', industry: 'other:Gardens' },
    acquisitionInfos: { source: 'google' },
  });
  expect(await call(bob, 'setPoolCompanySize', { poolId, companySize: '>20' })).toMatchObject({ status: 403 });

  const changeSource = (caller: Caller) =>
    call(caller, 'changePoolNotificationSource', { poolId, allowedNotificationSource: 'only_mentions' });
  // A 404 where the call above gave 403: this one looks for bob's membership and finds none.
  expect(await changeSource(bob)).toMatchObject({ status: 404 });
  await changeSource(ann);
  // The id joins pool and user with an @.
  expect(read(`userPoolsProjection/${poolId}@ann`)?.allowedNotificationSource).toBe('only_mentions');
});

test('planning is switched on and off by those who run the workspace', async () => {
  const { result: poolId } = await create(ann, 'with-planning');
  expect(await call(bob, 'enablePlanningFeature', { poolId })).toMatchObject({ status: 403 });
  await call(ann, 'enablePlanningFeature', { poolId });
  expect(read(`pool-addons-1n/${poolId}`)).toEqual({ planning: true });
  await call(ann, 'disablePlanningFeature', { poolId });
  // Switching off stores false and keeps the document.
  expect(read(`pool-addons-1n/${poolId}`)).toEqual({ planning: false });
});

test('a logo is uploaded and then shown', async () => {
  const { result: poolId } = await create(ann, 'with-logo');
  const target = (await call(ann, 'createPoolLogoUploadPath', { poolId, filename: 'logo.png' })).result;
  const { storagePath, uploadUrl } = target as { storagePath: string; uploadUrl: string };
  // The path is right but nothing has been uploaded yet, so the file counts as not found.
  expect(await call(ann, 'updateLogoPool', { poolId, storagePath })).toMatchObject({ status: 404 });
  await fetch(uploadUrl, { method: 'PUT', body: 'picture' });
  const { result: logo } = await call(ann, 'updateLogoPool', { poolId, storagePath });
  expect(read(`pools/${poolId}`)?.logoDownloadUrl).toBe(logo);
  expect(await (await fetch(String(logo))).text()).toBe('picture');
  // The file exists by now, so the call gets as far as the check of rights, and bob fails there.
  expect(await call(bob, 'updateLogoPool', { poolId, storagePath })).toMatchObject({ status: 403 });
});
