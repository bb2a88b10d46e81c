/*
 * Plays bursts of random steps against ann's home list, some on her phone and some straight at the
 * back end, and compares the list with the back end's cards after each burst. Both tests share the
 * phone and back end of `beforeAll`, and the first relies on a list that nobody has scrolled yet.
 * `readList` works out the expected order from the stored cards, while `archivings` remembers
 * which outcomes are allowed for rooms that were put away or taken back.
 */
import { join } from 'node:path';
import type { RawMemberRoomCard, Stored } from 'shared/core/backend/raw';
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
 * Also sets the time limit of the random test: 8 seconds give 120,000 + 2000 * 8 = 136,000 ms,
 * which leaves room for the waits between bursts.
 */
const seconds = Number(process.env.SECONDS ?? 8);
/**
 * Doubles as a safety margin: `archiveElsewhere` picks among the first 50 - 15 = 35 rooms, since
 * one burst can't bring more than 15 others in above them.
 */
const MOST_STEPS_AT_A_TIME = 15;
/** The first page of the list, which is live. */
const LIVE_ROOMS = 50;

/** Three pages of the list. */
const roomIds = Array.from({ length: 130 }, (_, number) => `site-${number}`);

let backEnd: BackEnd;
let phone: Phone<typeof import('./homeApp')>;

beforeAll(async () => {
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    for (const id of ['ann', 'ben']) make.makeUser({ id, pools: { bridge: 'standard' } });
    for (const id of roomIds) make.makeRoom({ id, poolId: 'bridge', memberIds: ['ann', 'ben'] });
  });
  for (const userId of ['ann', 'ben']) await backEnd.createAccount({ userId });
  phone = await createPhone(bundleApp(join(__dirname, 'homeApp.ts')), await startNetwork(backEnd.url), 'home of ann');
  await phone.app.signIn(await backEnd.customToken('ann'));
}, 60_000);
afterAll(async () => {
  phone.end();
  await phone.network.stop();
  await backEnd.stop();
});

/** Whether a room was put away at last, on the phone and elsewhere. Of these two, either may have reached the back end last. */
type Archiving = { here?: boolean; elsewhere?: boolean };

/** What the list has to show once all is calm: the pinned rooms, and the others down to the last one. */
async function readList(): Promise<[pinnedIds: string[], otherIds: string[]]> {
  const cards = (await backEnd.readAll('roomCard-1n')) as unknown as Stored<RawMemberRoomCard>[];
  const shown = cards.filter(({ userId, archived }) => userId === 'ann' && !archived);
  // Latest first. Equal times, or times that are both missing and give NaN, fall through to the
  // ids in descending string order, so `site-9@ann` comes before `site-10@ann`.
  const listIds = (isPinned: boolean, timeOf: (card: (typeof shown)[number]) => Date | undefined) =>
    shown
      .filter(({ pinned }) => pinned === isPinned)
      .sort((one, other) => Number(timeOf(other)) - Number(timeOf(one)) || (one.id < other.id ? 1 : -1))
      .map(({ roomId }) => roomId);
  return [listIds(true, ({ pinnedAt }) => pinnedAt), listIds(false, ({ lastEventAt }) => lastEventAt)];
}

test('what somebody asks for while nothing gets through comes soon after that', async () => {
  // The first page has to be complete before the silence, or its late arrival could pass for the
  // answer to the scroll.
  await eventually(() => expect(phone.app.getOtherIds()).toHaveLength(LIVE_ROOMS), 10_000);
  phone.network.fallSilent();
  phone.app.scroll();
  await new Promise((resolve) => setTimeout(resolve, 200));
  phone.network.restore();
  await eventually(() => {
    // Asks again on every attempt, so the test passes as soon as any of these requests brings more
    // than the 50 live rooms.
    phone.app.scroll();
    expect(phone.app.getOtherIds().length).toBeGreaterThan(LIVE_ROOMS);
  }, 10_000);
}, 30_000);

test(
  `whatever moves up, is pinned or goes, the home list has every room once and in order (SEED=${seed})`,
  async () => {
    const random = createRandom(seed);
    const { network } = phone;
    const pickStep = createStepPicker(random, {
      write: 50,
      scroll: 15,
      pin: 5,
      unpin: 3,
      unpinElsewhere: 3,
      archive: 5,
      takeBack: 3,
      archiveElsewhere: 5,
      loseNetwork: 4,
      fallSilent: 3,
      findNetwork: 8,
      changeSpeed: 3,
    });
    const archivings = new Map<string, Archiving>();
    // Keeps what the phone chose before, since that request may still be under way and arrive
    // after this one. `{ here: true }` followed by a message becomes `{ here: true, elsewhere:
    // false }`, and either may win.
    const noteElsewhere = (roomId: string, elsewhere: boolean) =>
      archivings.set(roomId, { ...archivings.get(roomId), elsewhere });
    // Replaces the whole entry: changes made elsewhere were awaited, so they reached the back end
    // before this choice, and can no longer be the last word.
    function archive(roomId: string | undefined, isArchived: boolean): void {
      if (!roomId) return;
      archivings.set(roomId, { here: isArchived });
      phone.app.archive(roomId, isArchived);
    }
    const take: Record<ReturnType<typeof pickStep>, () => unknown> = {
      async write() {
        const roomId = random.pick(roomIds) ?? '';
        const message = { roomId, text: [{ type: 'text', content: 'Done' }] };
        // Goes to the back end directly and not through the phone's network, so ben can write
        // while ann's phone is cut off.
        await callAs(backEnd, 'ben', 'addTextMessage', { ...message, optimisticId: `${random.between(0, 2 ** 31)}` });
        // Whoever had put the room away has it back.
        noteElsewhere(roomId, false);
      },
      scroll: () => phone.app.scroll(),
      pin: () => phone.app.pin(random.pick(phone.app.getOtherIds()) ?? ''),
      unpin: () => phone.app.unpin(random.pick(phone.app.getPinnedIds()) ?? ''),
      async unpinElsewhere() {
        const roomId = random.pick(phone.app.getPinnedIds());
        if (roomId) await callAs(backEnd, 'ann', 'unpinRoom', { roomId, poolId: 'bridge' });
      },
      archive: () => archive(random.pick(phone.app.getOtherIds()), true),
      takeBack: () => archive(random.pick([...archivings.keys()]), false),
      async archiveElsewhere() {
        // Others may be on their way into the live page, and push the last ones out.
        const roomId = random.pick(phone.app.getOtherIds().slice(0, LIVE_ROOMS - MOST_STEPS_AT_A_TIME));
        if (!roomId) return;
        await callAs(backEnd, 'ann', 'setArchive', { roomId, isArchived: true });
        noteElsewhere(roomId, true);
      },
      loseNetwork: () => network.cut(),
      fallSilent: () => network.fallSilent(),
      findNetwork: () => network.restore(),
      changeSpeed: () => network.delay(random.pick([0, 20, 100, 1000])),
    };

    // The clock is looked at only between bursts. A burst that began in time is played to its end
    // and checked, even if that takes longer than `seconds`.
    for (const end = Date.now() + 1000 * seconds; Date.now() < end; ) {
      for (let count = random.between(1, MOST_STEPS_AT_A_TIME); count > 0; count -= 1) {
        const step = pickStep();
        phone.log.info('step:', step);
        await take[step]();
      }
      network.restore();
      network.delay(0);
      await eventually(async () => {
        // `readList` covers all pages, so the phone has to scroll on until there's nothing more to
        // load. The back end is read anew on each attempt, because changes from the phone may
        // still be arriving there.
        if (!phone.app.isAtEnd()) phone.app.scroll();
        expect([phone.app.getPinnedIds(), phone.app.getOtherIds()]).toEqual(await readList());
      }, 30_000);
      // The stored value has to be one of the noted ones: `{ here: true, elsewhere: false }`
      // accepts both, `{ here: true }` accepts true and refuses false. The room id stands on both
      // sides only so that a failure names the room.
      for (const [roomId, { here, elsewhere }] of archivings) {
        const card = await backEnd.read(`roomCard-1n/${roomId}@ann`);
        expect([roomId, [here, elsewhere]]).toEqual([roomId, expect.arrayContaining([card?.archived])]);
      }
      // All is settled now, so an old choice mustn't excuse a wrong value after the next burst.
      archivings.clear();
    }
  },
  120_000 + 2000 * seconds,
);
