import { type Note, startClient, type TestClient, TestServer, UNWANTED } from './testClient';
import { settle, TestStorage } from './testStorage';

/** SEED=… repeats the run of that name. */
const seeds = process.env.SEED
  ? [Number(process.env.SEED)]
  : Array.from({ length: 5 }, () => Math.floor(Math.random() * 2 ** 31));

/** Numbers that only depend on the seed. */
function createRandom(seed: number) {
  let state = seed;
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  return {
    chance: (probability: number) => next() < probability,
    pick: <Item>(items: readonly Item[]): Item | undefined => items[Math.floor(next() * items.length)],
  };
}

/** What this device has done to a note. The first edit made the note, which tells the notes apart. */
type Work = { text: string; files: string };

/** This device's edits, joined. */
const editsIn = (text: string) => (text.match(/<\d+>/g) ?? []).join('');
const ownWorkOf = ({ text, tags }: Note): Work => ({
  text: editsIn(text),
  files: editsIn(tags.map(({ label }) => label).join('')),
});

/** Until a lost answer is repeated, a change may show twice: as the server's and as the one still to be sent. */
const withoutRepetitions = (edits: string) => [...new Set(edits.match(/<\d+>/g))].join('');
const toText = ({ text, files }: Work) => `${text} ${files}`;
const describeWork = ({ text, files }: Work) => `${withoutRepetitions(text)} ${withoutRepetitions(files)}`;

async function wait(turns = 0) {
  for (let turn = 0; turn < turns; turn += 1) await new Promise((resolve) => setImmediate(resolve));
}

test.each(seeds)('whatever happens on the way, every edit arrives once and in order (seed %i)', async (seed) => {
  const { chance, pick } = createRandom(seed);
  const server = new TestServer();
  const storage = new TestStorage();
  let client: TestClient = startClient(server, storage);
  /** The truth that device and server must come to. */
  const expected: Work[] = [];
  let editCount = 0;
  /** Snapshots that are still on their way. */
  let underway: TestServer['notes'][] = [];
  /** What the device's own database still knows after a restart. */
  let cached = server.snapshot;

  const nextEdit = () => {
    editCount += 1;
    return `<${editCount}>`;
  };
  const pickShown = () => {
    const work = pick(expected);
    // While the answer to a creation is lost, the note shows twice. The one still to be sent is the later of the two.
    const note = Object.values(client.getNotes()).findLast(
      (shown) => work && describeWork(ownWorkOf(shown)) === describeWork(work),
    );
    return note && work && { id: note.id, work };
  };

  const steps: Record<string, () => void | Promise<void>> = {
    create() {
      const text = nextEdit();
      client.dispatch(client.Actions.create({ text }));
      expected.push({ text, files: '' });
    },
    edit() {
      const note = pickShown();
      if (!note) return;
      const text = nextEdit();
      note.work.text += text;
      client.dispatch(client.Actions.append({ id: note.id, text }));
    },
    attach() {
      const note = pickShown();
      if (!note) return;
      const label = nextEdit();
      note.work.files += label;
      server.uploadTurns = pick([0, 5, 50]) ?? 0;
      client.dispatch(client.Actions.attach({ id: note.id, label }));
    },
    copy() {
      const note = chance(0.3) ? pickShown() : undefined;
      if (!note) return;
      const addition = nextEdit();
      expected.push({ text: note.work.text + addition, files: '' });
      client.dispatch(client.Actions.copy({ sourceId: note.id, addition }));
    },
    doUnwanted() {
      const note = pickShown();
      if (!note) return;
      const { id } = note;
      const creation = client.Actions.create({ text: UNWANTED });
      const [refusedId = ''] = creation.payload.ids;
      const actions = [
        client.Actions.append({ id, text: UNWANTED }),
        client.Actions.attach({ id, label: UNWANTED }),
        creation,
        client.Actions.attach({ id: refusedId, label: 'lost' }),
        client.Actions.append({ id: refusedId, text: 'lost' }),
      ];
      for (const action of actions) client.dispatch(action);
    },
    remove() {
      const note = chance(0.3) ? pickShown() : undefined;
      if (!note) return;
      expected.splice(expected.indexOf(note.work), 1);
      client.dispatch(client.Actions.remove({ id: note.id }));
    },
    async lendPhone() {
      client.user.id = undefined;
      await wait(1);
      client.user.id = 'ben';
      client.taskManager.execute();
      await wait(pick([0, 3, 30]));
      client.user.id = 'anna';
      client.taskManager.execute();
    },
    othersEdit() {
      const id = pick(Object.keys(server.notes));
      if (id) {
        server.change(id, (note) => {
          note.text += '+';
        });
      }
    },
    switchNetwork() {
      server.isReachable = !server.isReachable;
      if (server.isReachable) client.taskManager.execute();
    },
    switchFileNetwork() {
      server.takesFiles = !server.takesFiles;
      if (server.takesFiles) client.taskManager.execute();
    },
    endBackgroundJob() {
      client.taskManager.stop();
    },
    loseAnswer() {
      server.answersToLose += 1;
    },
    takeSnapshot() {
      underway.push(server.snapshot);
    },
    deliverSnapshot() {
      cached = underway.shift() ?? cached;
      client.receive(cached);
    },
    async restart() {
      if (chance(0.7)) return;
      // Only what was typed in the very moment in which the process dies has no time to be stored.
      await wait(2);
      client.kill();
      client = startClient(server, storage);
      client.receive(cached);
      await settle();
      underway = [];
    },
    catchUp() {
      underway = [server.snapshot];
      steps.deliverSnapshot?.();
    },
  };

  for (let step = 0; step < 400; step += 1) {
    const name = pick([...Object.keys(steps), 'create', 'edit', 'edit', 'edit']) ?? '';
    await steps[name]?.();
    await wait(pick([0, 0, 1, 3, 8]));
    const shown = new Set(Object.values(client.getNotes()).map((note) => describeWork(ownWorkOf(note))));
    const missing = expected.map(describeWork).filter((work) => !shown.has(work));
    expect({ step, name, missing }).toEqual({ step, name, missing: [] });
  }

  server.isReachable = true;
  server.takesFiles = true;
  server.answersToLose = 0;
  // A file that had just met the lost network is for the next run.
  await client.taskManager.execute();
  await client.taskManager.execute();
  await settle();
  expect(await client.taskManager.execute()).toBe('empty');
  client.receive(server.snapshot);
  expect(client.getNotes()).toEqual(server.notes);
  // A deletion may go on waiting for a note that no snapshot has had since the restart.
  expect(client.getPending().filter(({ task }) => task.dependencies.some((id) => id in server.notes))).toEqual([]);
  expect(client.getState().errors).toBe(0);
  expect(Object.values(server.notes).map(ownWorkOf).map(toText).sort()).toEqual(expected.map(toText).sort());
  expect(server.served.filter((call) => !call.endsWith(' anna'))).toEqual([]);
});
