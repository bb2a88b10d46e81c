/*
 * Runs a whole service on a temporary data folder and follows one uploaded film through two runs
 * of it. The converter is mocked: in the first run it never settles, so closing the service
 * catches the film halfway. In the second run it writes a small file, and the film's message must
 * then name the copy. Both runs share the data folder, which carries the unfinished work from one
 * to the other.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { signIn } from '../../testing/caller';
import { eventually } from '../../testing/eventually';
import { typedDocuments } from '../documents/typedDocuments';
import { createMakers } from '../makers';
import { type Service, startService } from '../service';
import { convertFilm } from './convertFilm';

// Not every machine has the programs.
jest.mock('./convertFilm', () => ({
  canConvertFilms: async () => true,
  playsEverywhere: async () => false,
  convertFilm: jest.fn(),
}));

const dataFolder = mkdtempSync(join(tmpdir(), 'films-'));
let service: Service;
const start = async () => {
  service = await startService({ host: '127.0.0.1', port: 0, dataFolder });
};

// The test closes the first service itself; by now the variable holds the second.
afterEach(async () => {
  await service.close();
  rmSync(dataFolder, { recursive: true });
});

test('a film that not every phone plays gets a copy that does, also if the service ended meanwhile', async () => {
  await start();
  const make = createMakers(typedDocuments(service.documents), { startAt: new Date() });
  make.makePool({ id: 'pool' });
  make.makeUser({ id: 'ann', pools: { pool: 'standard' } });
  make.makeRoom({ id: 'site', poolId: 'pool', memberIds: ['ann'] });
  service.identity.createAccount({ userId: 'ann' });
  const ann = await signIn(service.url, service.identity.createCustomToken('ann'));
  const upload = await ann.call('v69-createFileMessageUploadPath', { roomId: 'site', filename: 'crane.mov' });
  const { storagePath, uploadUrl } = upload.result as { storagePath: string; uploadUrl: string };
  await fetch(uploadUrl, { method: 'PUT', body: 'film' });
  // Holds for one call only. The promise ignores the abort signal too, so this run can't finish
  // the film.
  jest.mocked(convertFilm).mockReturnValueOnce(new Promise(() => {}));
  const content = { filename: 'crane.mov', storagePath, optimisticId: 'film' };
  await ann.call('v69-addFileMessageAtomically', { roomId: 'site', content });
  // Without this wait the service could close before the film was under way, and the test would
  // show less than it says.
  await eventually(() => expect(convertFilm).toHaveBeenCalled());
  await service.close();

  jest.mocked(convertFilm).mockImplementation((_film, target) => writeFile(target, 'copy'));
  await start();
  // Nobody sends the message again: the second run has to find the film by itself, and turns
  // crane.mov into crane.mp4.
  await eventually(() => {
    const [film] = typedDocuments(service.documents).collection('messages-projection-2n').find();
    expect(film?.fields).toMatchObject({ attachment: { converted: { mp4: { filename: 'crane.mp4' } } } });
  });
});
