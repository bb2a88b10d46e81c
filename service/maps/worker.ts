/*
 * Runs map jobs posted by another thread: drawing tiles, finding places by text and naming a
 * place. The towns are loaded once, when the worker starts, and one gazetteer serves both the
 * places and the tile drawer.
 */
import { parentPort } from 'node:worker_threads';
import { createTileDrawer } from './drawing/drawTile';
import type { Job, Jobs, Outcome } from './jobs';
import { createPlaces } from './places';
import { createGazetteer } from './towns';

const gazetteer = createGazetteer();
const places = createPlaces(gazetteer);
/** Whoever only searches needs no outlines. */
let draw: ReturnType<typeof createTileDrawer> | undefined;

function work({ name, given }: Job): Jobs[typeof name]['made'] | Promise<Uint8Array> {
  switch (name) {
    case 'drawTile':
      draw ??= createTileDrawer(gazetteer);
      return draw(given);
    case 'findPlaces':
      return places.find(given.text, given.language, given.most);
    case 'namePlace':
      return places.name(given.place, given.language);
  }
}

parentPort?.on('message', async (job: Job) => {
  const answer = (outcome: Omit<Outcome, 'id'>) => parentPort?.postMessage({ id: job.id, ...outcome });
  try {
    // Awaiting takes plain results and promises alike, so a rejected drawing becomes a failure
    // too. Jobs may overlap; the id tells their answers apart.
    answer({ made: await work(job) });
  } catch (error) {
    answer({ failure: String(error) });
  }
});
