/*
 * Drives two phones through random steps on one shared room while their networks fail, then checks
 * that both screens agree with the back end and with what the owners chose. In a round both phones
 * act at once, get their networks back, and are compared until everything has settled; only then
 * are the round's choices forgotten. Choices are noted before the app is told of them, so that an
 * error reported at once already finds something to cast doubt on. The second test goes on with
 * ann's phone and with the room as the first one left it.
 */
import { join } from 'node:path';
import { nullId } from '../../service/documents/typedDocuments';
import { createRandom } from '../../service/random';
import { type BackEnd, startBackEnd } from '../backEnd';
import { callAs } from '../caller';
import { eventually } from '../eventually';
import { makeDocuments } from '../makeDocuments';
import { startNetwork } from '../network';
import { bundleApp, createPhone, type Phone } from '../phone';
import { createStepPicker } from './steps';

/** SEED=… repeats the steps of that run, though not to the millisecond. SECONDS=… makes a run as long as it takes. */
const seed = Number(process.env.SEED ?? Math.floor(Math.random() * 2 ** 31));
/**
 * The time is looked at only between rounds, so the last round runs to its end. With 8 seconds the
 * test's own limit is 120,000 + 2000 × 8 = 136,000 ms.
 */
const seconds = Number(process.env.SECONDS ?? 8);
const MOST_STEPS_AT_A_TIME = 25;
const PATIENCE_MS = 30_000;

const owners = ['ann', 'ben'] as const;
type Owner = (typeof owners)[number];
/** Those who come and go. */
const guests = ['dan', 'eve'] as const;
/**
 * The network looks for these as parts of a request's path, so they have to match the names of the
 * calls that the app makes.
 */
const calls = [
  'editRoomRecord',
  'changeRoomUsers',
  'addDirectory',
  'renameDirectory',
  'moveDirectory',
  'removeDirectory',
];

let backEnd: BackEnd;
/**
 * Filled once before the tests and shared by them. The phones stay the same when their app
 * restarts, but `phone.app` doesn't, so nobody should hold on to it.
 */
const phones = new Map<Owner, Phone<typeof import('./roomApp')>>();

beforeAll(async () => {
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    for (const id of [...owners, 'cem', ...guests]) make.makeUser({ id, pools: { bridge: 'administrator' } });
    make.makeRoom({ id: 'site', poolId: 'bridge', memberIds: [...owners, 'cem'] });
  });
  // Cem has no phone of his own. He needs an account because the owners lend him theirs.
  await backEnd.createAccount({ userId: 'cem' });
  const script = bundleApp(join(__dirname, 'roomApp.ts'));
  for (const owner of owners) {
    await backEnd.createAccount({ userId: owner });
    const network = await startNetwork(backEnd.url);
    const phone = await createPhone<typeof import('./roomApp')>(script, network, `room of ${owner}`);
    await phone.app.signIn(await backEnd.customToken(owner));
    phones.set(owner, phone);
  }
}, 60_000);
afterAll(async () => {
  for (const phone of phones.values()) {
    phone.end();
    await phone.network.stop();
  }
  await backEnd.stop();
});

/** What people chose last, by what it's about. When both had a say, either may have reached the back end last. */
function createChoices() {
  // The keys are 'title', the id of a guest, or the name or id of a folder. If ann chose 'Site 3'
  // and ben 'Site 4', 'title' leads to { ann: 'Site 3', ben: 'Site 4' }, and either may win. A
  // later choice replaces only the same owner's former one.
  const chosen = new Map<string, Partial<Record<Owner, unknown>>>();
  const unclear = new Set<string>();
  return {
    choose: (owner: Owner, name: string, value: unknown) =>
      void chosen.set(name, { ...chosen.get(name), [owner]: value }),
    /** They may have been given up, or undone by something else. */
    doubt(owner: Owner, isMeant: (name: string, value: unknown) => boolean): void {
      // The whole name becomes unclear, including what the other owner chose for it. It stays so
      // for later choices too, until `clear` is called.
      for (const [name, values] of chosen) if (owner in values && isMeant(name, values[owner])) unclear.add(name);
    },
    /** Of each thing that somebody chose, and where nothing speaks against it. */
    getClear: () =>
      [...chosen].flatMap(([name, values]) => (unclear.has(name) ? [] : { name, values: Object.values(values) })),
    clear(): void {
      chosen.clear();
      unclear.clear();
    },
  };
}

type Folder = { id: string; name: string; parentId: string; index: number };
const byId = (one: Folder, other: Folder) => (one.id < other.id ? -1 : 1);

/**
 * Gives the room in the shape that the phones' getters are put into, so that the two can be
 * compared as a whole. As `isSaved` is always true here, a phone that still shows a folder as
 * unsaved doesn't pass yet.
 */
async function readRoom() {
  const { record, members } = (await backEnd.read('rooms/site')) as {
    record: { properties: { title: { value: string } } };
    members: object;
  };
  const folders = (await backEnd.readAll('flattenedDirectoryTree-1n')) as unknown as (Folder & {
    parentDirectoryId: string;
  })[];
  return {
    title: record.properties.title.value,
    memberIds: Object.keys(members).sort(),
    folders: folders
      .map(({ id, name, parentDirectoryId: parentId, index }) => ({ id, name, parentId, index, isSaved: true }))
      .sort(byId),
  };
}

test(
  `what two people make of a room, its members and its folders is the same for both, and as they chose (SEED=${seed})`,
  async () => {
    // Both phones draw from this one sequence, so who gets which number depends on how their steps
    // interleave.
    const random = createRandom(seed);
    const { choose, doubt, getClear, clear } = createChoices();
    // Shared by both phones, so no title or folder name is given twice in a run. The choices rely
    // on it, as they use folder names for keys.
    let count = 0;

    async function holdPhone(owner: Owner, phone: Phone<typeof import('./roomApp')>) {
      const { network } = phone;
      const pickStep = createStepPicker(random, {
        rename: 15,
        addMember: 12,
        removeMember: 12,
        addFolder: 20,
        renameFolder: 25,
        moveFolder: 30,
        removeFolder: 10,
        loseNetwork: 8,
        fallSilent: 4,
        findNetwork: 12,
        loseAnswer: 20,
        meetOutage: 10,
        changeSpeed: 5,
        restartApp: 4,
        lendPhone: 3,
      });
      // Gives nothing while there is no saved folder, which is why the steps below check before
      // they go on.
      const pickFolder = () => random.pick(phone.app.getFolders().filter(({ isSaved }) => isSaved));
      /** A new folder goes with the one that it's put into. */
      const touch = ({ name }: Folder) => choose(owner, name, 'anywhere');
      /** A new name and new members wait for their author on the device. */
      const interrupt = () => doubt(owner, (name, value) => name !== 'title' && value !== 'in');

      const take: Record<ReturnType<typeof pickStep>, () => unknown> = {
        rename() {
          const title = `Site ${++count}`;
          choose(owner, 'title', title);
          phone.app.rename(title);
        },
        addMember() {
          const userId = random.pick(guests);
          choose(owner, userId, 'in');
          phone.app.addMember(userId);
        },
        removeMember() {
          const userId = random.pick(guests);
          choose(owner, userId, 'out');
          phone.app.removeMember(userId);
        },
        addFolder() {
          const name = `Plans ${++count}`;
          const parent = random.pick([undefined, pickFolder()]);
          // Only a folder made without a parent is expected to be there afterwards, as one within
          // another can vanish with it. If the parent drawn isn't at the top itself, the new
          // folder goes to the top, but nothing is expected of it.
          if (!parent) choose(owner, name, 'there');
          phone.app.addFolder(name, parent?.parentId === nullId ? parent.id : undefined);
        },
        renameFolder() {
          const folder = pickFolder();
          if (!folder) return;
          const name = `Photos ${++count}`;
          // The old name is given up and the new one is tied to the id. When 'Plans 3' becomes
          // 'Photos 4', 'Plans 3' turns to 'anywhere', which the check skips, and the id has to
          // lead to 'Photos 4'.
          touch(folder);
          choose(owner, folder.id, name);
          phone.app.renameFolder(folder.id, name);
        },
        moveFolder() {
          const folder = pickFolder();
          const sibling = pickFolder();
          if (!folder || !sibling || sibling === folder) return;
          // From now on it shares the fate of whatever folder it is moved into, so its name can't
          // be counted on.
          touch(folder);
          phone.app.moveFolder(folder.id, sibling.parentId, random.pick([undefined, sibling.id]));
        },
        removeFolder() {
          const folder = pickFolder();
          if (!folder) return;
          touch(folder);
          // No folder is called 'removed', so while the back end still has this id, the check
          // fails unless the other owner's choice for it fits.
          choose(owner, folder.id, 'removed');
          phone.app.removeFolder(folder.id);
        },
        loseNetwork: () => network.cut(),
        fallSilent: () => network.fallSilent(),
        findNetwork: () => network.restore(),
        // This waits for the next call of that kind, and is dropped if the network is restored
        // before one comes.
        loseAnswer: () => network.loseNextAnswer(random.pick(calls)),
        meetOutage: () => network.answerForNext(random.pick(calls)),
        changeSpeed: () => network.delay(random.pick([0, 20, 200])),
        async restartApp() {
          interrupt();
          take.findNetwork();
          await phone.restartApp();
          // The former listener went with the former app. Without a new one, failures after the
          // restart would cast no doubt.
          listen(owner, phone);
          await phone.app.openRoom();
        },
        async lendPhone() {
          interrupt();
          // The sign-ins below need the back end, so a network that is cut or silent has to come
          // back first.
          take.findNetwork();
          await phone.app.signOut();
          // Cem belongs to the room and no step takes him out, so `signIn`, which waits for the
          // room, can finish. The owner's title and added members aren't doubted by `interrupt`,
          // so they have to outlast his visit.
          await phone.app.signIn(await backEnd.customToken('cem'));
          await phone.app.signOut();
          await phone.app.signIn(await backEnd.customToken(owner));
        },
      };
      for (let steps = random.between(1, MOST_STEPS_AT_A_TIME); steps > 0; steps -= 1) {
        const step = pickStep();
        phone.log.info('step:', step);
        await take[step]();
        await new Promise((resolve) => setTimeout(resolve, random.between(0, 50)));
      }
      // Without this, a phone that ended its steps cut off or silent could never catch up. It also
      // drops losses and outages that no call has met yet.
      network.restore();
      network.delay(0);
    }
    /** Whoever is told that something failed may have to do it again. */
    const listen = (owner: Owner, phone: Phone<typeof import('./roomApp')>) =>
      phone.app.onError(() => doubt(owner, () => true));

    for (const [owner, phone] of phones) listen(owner, phone);
    for (const end = Date.now() + 1000 * seconds; Date.now() < end; ) {
      await Promise.all([...phones].map(([owner, phone]) => holdPhone(owner, phone)));
      // The room is read anew at each attempt, since late calls may still change it while the
      // phones catch up.
      await eventually(async () => {
        const room = await readRoom();
        const state: Record<string, string> = { title: room.title };
        for (const userId of guests) state[userId] = room.memberIds.includes(userId) ? 'in' : 'out';
        // A folder is found both ways: one with id f1 and name 'Plans 3' adds { f1: 'Plans 3',
        // 'Plans 3': 'there' }.
        for (const { id, name } of room.folders) Object.assign(state, { [id]: name, [name]: 'there' });
        for (const { name, values } of getClear()) {
          // What lay in a folder goes with it.
          const isGone = !(name in state) && !values.includes('there');
          // One owner's choice has to match. With ['Site 3', 'Site 4'] for the title, 'Site 4'
          // passes and 'Site 2' doesn't. The name stands on both sides only to show up in the
          // message when it fails.
          if (!isGone && !values.includes('anywhere'))
            expect([name, values]).toEqual([name, expect.arrayContaining([state[name]])]);
        }
        for (const { app } of phones.values()) {
          const folders = Array.from(app.getFolders()).sort(byId);
          expect({ title: app.getTitle(), memberIds: [...app.getMemberIds()].sort(), folders }).toEqual(room);
        }
      }, PATIENCE_MS);
      // Everything has settled by now, so the next round is judged by its own choices alone.
      clear();
    }
  },
  120_000 + 2000 * seconds,
);

test('whoever joins and is taken out again in a basement stays out, though the app ends there', async () => {
  const phone = phones.get('ann') as NonNullable<ReturnType<typeof phones.get>>;
  // Neither guest may be in the room at first, or finding eve there later would prove nothing.
  await callAs(backEnd, 'ben', 'changeRoomUsers', { roomId: 'site', removedUserIds: guests });
  // What was begun before may still wait for its answer.
  await eventually(() => expect(phone.app.getMemberIds()).not.toContain('dan'), PATIENCE_MS);
  phone.network.cut();
  phone.app.addMember('eve');
  phone.app.addMember('dan');
  phone.app.removeMember('dan');
  // The app gets time to store what is waiting before it ends. Its timers run eight times as fast,
  // so this covers pauses of up to 4000 ms in its own code.
  await new Promise((resolve) => setTimeout(resolve, 500));
  // This restores the network too, so what was begun offline can now be sent.
  await phone.restartApp();
  await phone.app.openRoom();
  // Eve's arrival shows that the waiting changes are on their way. Before that, dan's absence
  // would mean nothing, and the pause after it gives a late addition time to show.
  await eventually(async () => expect((await readRoom()).memberIds).toContain('eve'), PATIENCE_MS);
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect((await readRoom()).memberIds).not.toContain('dan');
}, 60_000);
