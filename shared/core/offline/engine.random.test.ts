import { type Note, startClient, type TestClient, TestServer } from './testClient';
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

/** This device's edits in a note's text, joined. The first one made the note, which tells the notes apart. */
const ownEditsOf = ({ text }: Note) => (text.match(/<\d+>/g) ?? []).join('');

/** Until a lost answer is repeated, a change may show twice: as the server's and as the one still to be sent. */
const withoutRepetitions = (edits: string) => [...new Set(edits.match(/<\d+>/g))].join('');

async function wait(turns = 0) {
  for (let turn = 0; turn < turns; turn += 1) await new Promise((resolve) => setImmediate(resolve));
}

test.each(seeds)('whatever happens on the way, every edit arrives once and in order (seed %i)', async (seed) => {
  const { chance, pick } = createRandom(seed);
  const server = new TestServer();
  const storage = new TestStorage();
  let client: TestClient = startClient(server, storage);
  /** The person's edits of each note, joined: the truth that device and server must come to. */
  const expected: string[] = [];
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
    const index = expected.indexOf(pick(expected) ?? '');
    const [creation = ''] = expected[index]?.match(/<\d+>/) ?? [];
    // While the answer to a creation is lost, the note shows twice. The one still to be sent is the later of the two.
    const note = Object.values(client.getNotes()).findLast(({ text }) => text.startsWith(creation));
    return note && index >= 0 ? { id: note.id, index } : undefined;
  };

  const steps: Record<string, () => void | Promise<void>> = {
    create() {
      const text = nextEdit();
      client.dispatch(client.Actions.create({ text }));
      expected.push(text);
    },
    edit() {
      const note = pickShown();
      if (!note) return;
      const text = nextEdit();
      expected[note.index] += text;
      client.dispatch(client.Actions.append({ id: note.id, text }));
    },
    remove() {
      const note = chance(0.3) ? pickShown() : undefined;
      if (!note) return;
      expected.splice(note.index, 1);
      client.dispatch(client.Actions.remove({ id: note.id }));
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
    const shown = new Set(Object.values(client.getNotes()).map((note) => withoutRepetitions(ownEditsOf(note))));
    const missing = expected.filter((edits) => !shown.has(edits));
    expect({ step, name, missing }).toEqual({ step, name, missing: [] });
  }

  server.isReachable = true;
  server.answersToLose = 0;
  await client.taskManager.execute();
  await settle();
  expect(await client.taskManager.execute()).toBe('empty');
  client.receive(server.snapshot);
  expect(client.getNotes()).toEqual(server.notes);
  // A deletion may go on waiting for a note that no snapshot has had since the restart.
  expect(client.getPending().filter(({ task }) => task.dependencies.some((id) => id in server.notes))).toEqual([]);
  expect(client.getState().errors).toBe(0);
  expect(Object.values(server.notes).map(ownEditsOf).sort()).toEqual(expected.sort());
});
