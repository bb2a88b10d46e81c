import { join } from 'node:path';
import type { RawAttachment, RawModularFolder, Stored } from 'shared/core/backend/raw';
import { column, titleColumn } from '../../service/makers';
import { createRandom } from '../../service/random';
import { type BackEnd, startBackEnd } from '../backEnd';
import { eventually } from '../eventually';
import { makeDocuments } from '../makeDocuments';
import { startNetwork } from '../network';
import { bundleApp, createPhone, type Phone } from '../phone';
import { describeValue } from './describeValue';
import { createStepPicker } from './steps';

/** SEED=… repeats the steps of that run, though not to the millisecond. SECONDS=… makes a run as long as it takes. */
const seed = Number(process.env.SEED ?? Math.floor(Math.random() * 2 ** 31));
const seconds = Number(process.env.SECONDS ?? 8);
/** Also for the tests after it: the more records there are, the longer the phone's storage takes here. */
const TIMEOUT_MS = 120_000 + 2000 * seconds;
const MOST_STEPS_AT_A_TIME = 25;
/** More than one call takes. */
const MANY = 250;

/** Each has a column of their own in every record, beside one for both. */
const owners = ['ann', 'ben'] as const;
type Owner = (typeof owners)[number];

let backEnd: BackEnd;
const phones = new Map<Owner, Phone<typeof import('./recordsApp')>>();

beforeAll(async () => {
  backEnd = await startBackEnd();
  await makeDocuments(backEnd, (make) => {
    make.makePool({ id: 'bridge' });
    const people = [...owners, 'cem'] as const;
    for (const id of people) make.makeUser({ id, pools: { bridge: 'administrator' } });
    make.makeRoom({ id: 'site', poolId: 'bridge', memberIds: people });
    const plans = column('plans', 'Plans', { type: 'attachment', mode: 'list' });
    const sign = column('sign', 'Signature', { type: 'signature' });
    const columns = [...owners, 'both'].map((key) => column(key, key, { type: 'shortText' }));
    make.makeSchema({ id: 'snags', poolId: 'bridge', elements: [titleColumn(), sign, plans, ...columns] });
  });
  await backEnd.createAccount({ userId: 'cem' });
  const script = bundleApp(join(__dirname, 'recordsApp.ts'));
  for (const owner of owners) {
    await backEnd.createAccount({ userId: owner });
    const phone = await createPhone<typeof import('./recordsApp')>(
      script,
      await startNetwork(backEnd.url),
      `records of ${owner}`,
      { keepsDocuments: true },
    );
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

/** By title. */
type Records = Map<string, Record<string, string>>;

async function readRecords(): Promise<Records> {
  const records = (await backEnd.readAll('modularFolders-projection-2n')) as unknown as Stored<RawModularFolder>[];
  return new Map(
    records.map(({ properties }) => [
      String(properties.title?.value),
      Object.fromEntries(Object.entries(properties).map(([key, { value }]) => [key, describeValue(value)])),
    ]),
  );
}

test(
  `of two people who fill in the same records, with and without network, nobody loses a value (SEED=${seed})`,
  async () => {
    const random = createRandom(seed);
    const expected: Records = new Map();
    /** What each wrote last into the column for both, by title. Either may have reached the back end last. */
    const inBoth = new Map<string, Partial<Record<Owner, string>>>();
    let count = 0;

    async function holdPhone(owner: Owner, phone: Phone<typeof import('./recordsApp')>) {
      const { network } = phone;
      const pickStep = createStepPicker(random, {
        create: 10,
        createMany: 1,
        write: 60,
        writeMany: 15,
        writeIntoBoth: 20,
        attach: 15,
        remove: 8,
        loseNetwork: 8,
        findNetwork: 8,
        loseAnswer: 15,
        meetOutage: 5,
        restartApp: 4,
        lendPhone: 3,
      });
      const create = (amount: number) => {
        const titles = Array.from({ length: amount }, () => {
          count += 1;
          return `${owner} ${count}`;
        });
        for (const title of titles) expected.set(title, { title });
        return phone.app.create(titles);
      };
      // Until the schema has come, nobody can tell one record from another.
      const getRecords = () => phone.app.getRecords().filter(({ values }) => values.title !== '');
      const write = (amount: number) => {
        const shown = getRecords();
        const chosen = new Set(Array.from({ length: amount }, () => random.pick(shown)).filter(Boolean));
        count += 1;
        for (const { values } of chosen) {
          const record = expected.get(values.title ?? '');
          if (record) record[owner] = String(count);
        }
        return phone.app.write(
          [...chosen].map(({ id }) => id),
          owner,
          String(count),
        );
      };
      let isOffline = false;
      const take: Record<ReturnType<typeof pickStep>, () => unknown> = {
        create: () => create(1),
        createMany: () => create(MANY),
        write: () => write(1),
        writeMany: () => write(5),
        writeIntoBoth() {
          // Few enough that the other soon writes there, too.
          const { id, values } = random.pick(getRecords().slice(0, 3)) ?? {};
          if (!id || !values?.title) return undefined;
          count += 1;
          inBoth.set(values.title, { ...inBoth.get(values.title), [owner]: String(count) });
          return phone.app.write([id], 'both', String(count));
        },
        async attach() {
          const { id, values } = random.pick(getRecords()) ?? {};
          const record = expected.get(values?.title ?? '');
          if (!id || !record) return;
          count += 1;
          const names = [`${count} a`, `${count} b`];
          record.plans = [...(record.plans?.split(',') ?? []), ...names.map((name) => `${name}.txt`)].sort().join();
          await phone.app.attach(id, 'plans', names);
        },
        remove() {
          const record = random.pick(getRecords());
          if (!record) return undefined;
          expected.delete(record.values.title ?? '');
          return phone.app.remove(record.id);
        },
        loseNetwork() {
          isOffline = true;
          network.cut();
        },
        findNetwork() {
          isOffline = false;
          network.restore();
        },
        loseAnswer: () => network.loseNextAnswer(random.pick(['ModularFolder', 'UploadPaths'])),
        meetOutage: () => network.answerForNext(random.pick(['ModularFolder', 'UploadPaths'])),
        async restartApp() {
          await phone.restartApp();
          if (isOffline) network.cut();
          await phone.app.openRecords();
        },
        /** What its owner has done in a basement waits for them. */
        async lendPhone() {
          take.findNetwork();
          await phone.app.signOut();
          await phone.app.signIn(await backEnd.customToken('cem'));
          await phone.app.signOut();
          await phone.app.signIn(await backEnd.customToken(owner));
        },
      };
      for (let steps = random.between(1, MOST_STEPS_AT_A_TIME); steps > 0; steps -= 1) {
        const step = pickStep();
        phone.log.info('step:', step);
        await take[step]();
        await new Promise((resolve) => setTimeout(resolve, random.between(0, 10)));
      }
      network.restore();
    }

    const countPending = () =>
      [...phones.values()].flatMap(({ app }) => app.getRecords()).filter(({ isPending }) => isPending).length;
    for (const end = Date.now() + 1000 * seconds; Date.now() < end; ) {
      await Promise.all([...phones].map(([owner, phone]) => holdPhone(owner, phone)));
      // The phones share this thread: comparing everything again and again would leave them no time for their work.
      await eventually(() => expect(countPending()).toBe(0), 30_000);
      await eventually(async () => {
        const stored = await readRecords();
        for (const [title, { both }] of stored) {
          const written = inBoth.get(title);
          if (written) expect([title, Object.values(written)]).toEqual([title, expect.arrayContaining([both])]);
          Object.assign(expected.get(title) ?? {}, both && { both });
        }
        expect(Object.fromEntries(stored)).toEqual(Object.fromEntries(expected));
        for (const { app } of phones.values()) {
          const shown = app.getRecords();
          expect(shown.filter(({ isPending }) => isPending)).toEqual([]);
          expect(Object.fromEntries(shown.map(({ values }) => [values.title, values]))).toEqual(
            Object.fromEntries(stored),
          );
        }
      }, 30_000);
      inBoth.clear();
    }
  },
  TIMEOUT_MS,
);

const readRecord = async (title: string) =>
  ((await backEnd.readAll('modularFolders-projection-2n')) as unknown as Stored<RawModularFolder>[]).find(
    ({ properties }) => properties.title?.value === title,
  )?.properties;

describe('in a basement', () => {
  const phone = () => phones.get('ann') as NonNullable<ReturnType<typeof phones.get>>;
  const find = (title: string) =>
    phone()
      .app.getRecords()
      .find(({ values }) => values.title === title);
  async function restart() {
    await phone().restartApp();
    phone().network.cut();
    await phone().app.openRecords();
  }
  beforeEach(() => phone().network.cut());

  test(
    'a signature is kept, though the app ends there',
    async () => {
      await phone().app.create(['Signed']);
      await phone().app.sign(find('Signed')?.id ?? '', 'sign');
      await restart();
      await eventually(() => expect(find('Signed')?.values).toHaveProperty('sign'));

      phone().network.restore();
      await eventually(async () => {
        const signature = (await readRecord('Signed'))?.sign?.value as Stored<RawAttachment>;
        expect(await (await fetch(signature.original.downloadUrl)).text()).toBe('drawing');
      }, 10_000);
    },
    TIMEOUT_MS,
  );

  test(
    'a new record takes files, loses one again and is copied with the rest',
    async () => {
      await phone().app.create(['Roof']);
      const id = find('Roof')?.id ?? '';
      const [attachmentId = ''] = await phone().app.attach(id, 'plans', ['old', 'new']);
      await phone().app.detach(id, 'plans', attachmentId);
      await phone().app.duplicate(id);
      expect(find('Copy - Roof')).toBeDefined();
      await restart();

      phone().network.restore();
      await eventually(async () => {
        for (const title of ['Roof', 'Copy - Roof']) {
          const plans = (await readRecord(title))?.plans?.value as readonly Stored<RawAttachment>[];
          expect(plans.map(({ original }) => original.filename)).toEqual(['new.txt']);
        }
      }, 10_000);
    },
    TIMEOUT_MS,
  );
});
