import type { Page } from '@playwright/test';
import type { Makers } from '../service/makers';
import { createRandom } from '../service/random';
import { callAs } from '../testing/caller';
import { createStepPicker } from '../testing/chaos/steps';
import type { Make } from '../testing/makeDocuments';
import { type Network, startNetwork } from '../testing/network';
import { test as base, expect } from './support/app';
import { button, clickNotification, field, waitForSignIn, waitUntilStored } from './support/page';

/**
 * SEED=… repeats the steps of that run, though not to the millisecond. STEPS=… makes a run as long as it takes. A second
 * try comes from the same process, and takes the same steps.
 */
const seed = Number(process.env.SEED ?? process.ppid);
const stepCount = Number(process.env.STEPS ?? 1000);
const LONGEST_RUN_MS = process.env.STEPS ? Number.POSITIVE_INFINITY : 40_000;
const patience = { timeout: 25_000 };

/** Everybody has a conversation that nobody else may see. */
const roomsOf = {
  ann: ['roof', 'cellar', 'crane', 'diary of ann'],
  ben: ['roof', 'cellar', 'diary of ben'],
  cem: ['crane', 'diary of cem'],
} as const;
type UserId = keyof typeof roomsOf;
const userIds = Object.keys(roomsOf) as UserId[];
const getPoolId = (roomId: string) => (['crane', 'diary of cem'].includes(roomId) ? 'cranes' : 'houses');

/** How often each thing happens, compared with the others. */
const frequencies = {
  tap: 300,
  type: 40,
  goBack: 8,
  clickNotification: 14,
  openRoomLink: 6,
  openRoomWithoutNetwork: 6,
  goOnWithoutNetwork: 12,
  loseRoom: 4,
  followInvitation: 6,
  signInByLink: 4,
  signOutElsewhere: 4,
  restartApp: 5,
  openPlanning: 3,
  shareText: 3,
  writeInTwoTabs: 3,
  findWayOut: 5,
  changePhone: 3,
};
type Step = keyof typeof frequencies;

const roles = ['button', 'link', 'tab', 'menuitem', 'checkbox', 'radio', 'switch'];
const pressable = ['button', ...roles.map((role) => `[role=${role}]`)].map((kind) => `${kind}:visible`).join();
const editable = 'input:visible, textarea:visible, [contenteditable=true]:visible';
/**
 * What takes people or names from the conversations that links lead to, or the person out of the app. Its own questions
 * wait for an answer.
 */
const forbidden =
  /disconnect|delet|remove|leave|archive|account|workspace|company|call us|what.s new|support|chat with|privacy|terms|public|select all|^(Select )?Sam |^Name$/i;

const place = { coords: { latitude: 50.63, longitude: 3.05 }, address: { description: 'Quay 3, Lille' } };
const makeWork = ({ makeAssignation }: Makers, roomId: string, userId: UserId, activityName: string) => {
  const poolId = getPoolId(roomId);
  const timespan = { start: new Date(), end: new Date(Date.now() + 3_600_000) };
  // Phones pass over a version that is older than the one they know.
  const room = { roomId, geolocation: place, activityName, updatedAt: new Date() };
  makeAssignation({
    ...room,
    id: `${roomId} of ${userId}`,
    poolId,
    userId,
    resourceId: `${poolId}@${userId}`,
    timespan,
  });
};

/** In every conversation there is something of all that can be in one. */
const makeSites: Make = (makers) => {
  for (const poolId of ['houses', 'cranes']) {
    const { roomSchemaId } = makers.makePool({ id: poolId });
    makers.makeReportTemplate({ poolId, schemaId: roomSchemaId });
    makers.makeSchema({ id: `reports on ${poolId}`, poolId, name: 'Reports' });
    makers.makeSchema({ id: `rounds of ${poolId}`, poolId, name: 'Rounds', type: 'checkbox' });
  }
  makers.makeUser({ id: 'owner', pools: { houses: 'owner', cranes: 'owner' } });
  for (const id of userIds) {
    makers.makeUser({ id, pools: Object.fromEntries(roomsOf[id].map((roomId) => [getPoolId(roomId), 'standard'])) });
  }
  for (const roomId of new Set(userIds.flatMap((id) => roomsOf[id]))) {
    const poolId = getPoolId(roomId);
    const members = userIds.filter((id) => roomsOf[id].some((ownId) => ownId === roomId));
    const common = { roomId, senderId: 'owner' };
    makers.makeRoom({
      id: roomId,
      poolId,
      memberIds: ['owner', ...members],
      title: roomId,
      values: { geolocation: place },
    });
    makers.makeMessage({ ...common, type: 'geolocation', geolocation: place });
    const { id: messageId } = makers.makeMessage({ ...common, type: 'document' });
    makers.makeMessage({ ...common, text: `In the ${roomId}` });
    makers.makeDirectory({ roomId, name: 'Plans', messageIds: [messageId] });
    makers.makeRecord({ roomId, schemaId: `reports on ${poolId}`, values: { title: 'Wet wall', place } });
    makers.makeRecord({ roomId, schemaId: `rounds of ${poolId}`, values: { title: 'Stairs' } });
    for (const userId of members) makeWork(makers, roomId, userId, `Work in ${roomId}`);
  }
};

const test = base.extend<{ network: Network }>({
  network: async ({ backEnd }, use) => {
    const network = await startNetwork(backEnd.url);
    await use(network);
    await network.stop();
  },
  baseURL: ({ network }, use) => use(network.url),
});
test.use({ actionTimeout: patience.timeout });

const readUserId = (page: Page) =>
  page.evaluate(() => Object.values(localStorage).flatMap((entry) => /"uid":"(\w+)"/.exec(entry)?.[1] ?? [])[0]);

/** The conversation on screen, if nothing covers it. */
const readRoom = (page: Page) =>
  page.evaluate(() => {
    const titles = [...document.querySelectorAll('[aria-label="See information"] #conversation-title')];
    const title = titles.find((element) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      const top = document.elementFromPoint(x + width / 2, y + height / 2);
      return top && (top.contains(element) || element.contains(top));
    });
    return title?.textContent ?? undefined;
  });

/** What can be tapped, by name and place among all pressables: neither what is covered nor what is forbidden. */
async function readOpenPressables(page: Page) {
  const names = await page.locator(pressable).evaluateAll((elements) =>
    elements.map((element) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      const isOnTop = element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
      return isOnTop ? element.ariaLabel || element.textContent || '' : '';
    }),
  );
  return names.flatMap((name, index) => (name && !forbidden.test(name) ? [{ name, index }] : []));
}

const readLines = async (page: Page) =>
  (await page.locator('body').innerText()).split('\n').filter((line) => line.trim());

/** What nobody should see for long: a page that leads nowhere, one that goes on waiting, the key of a text in its place. */
async function readTroubles(page: Page): Promise<string[]> {
  const lines = await readLines(page);
  // A sheet without any button goes with a tap beside it.
  const isToldSomething = await page.getByRole('dialog').last().isVisible();
  const waiting = page.locator('[role=progressbar]:not([aria-valuenow], [aria-hidden=true] *)');
  return [
    ...lines.filter((line) => /^[a-z]+[.A-Z][\w.]+$|{{|undefined|NaN|\[object/.test(line) && line !== 'plan.pdf'),
    ...(!isToldSomething && (await readOpenPressables(page)).length === 0 ? ['nothing to tap'] : []),
    ...((await waiting.count()) > 0 ? ['something is awaited'] : []),
  ];
}

const journal: string[] = [];
test.afterEach(async ({ page }, { status, expectedStatus }) => {
  if (status === expectedStatus && !process.env.STEPS) return;
  console.log(`SEED=${seed}\n${journal.join('\n')}\nThe page says: ${(await readLines(page)).join(' | ')}`);
});

test('links lead where they say, from wherever somebody is, and nothing is left of whoever has gone', async ({
  page,
  context,
  backEnd,
  network,
  make,
  errors,
  browser,
}) => {
  test.setTimeout(120_000 + (process.env.STEPS ? stepCount * 10_000 : 0));
  const random = createRandom(seed);
  const pickStep = createStepPicker(random, frequencies);
  const endsAt = Date.now() + LONGEST_RUN_MS;

  await make(makeSites);
  await backEnd.createAccount({ userId: 'owner' });
  for (const userId of userIds) {
    await backEnd.createAccount({ userId, email: `${userId}@zelfor.example`, password: 'secret1' });
  }

  let userId: UserId | undefined;
  /** What a link opened when nobody was signed in. */
  let awaitedRoomId: string | undefined;
  /** Those that the phone knows without network. */
  const knownRoomIds = new Set<string>();
  const setUser = (id: string | undefined) => {
    if (id !== userId) knownRoomIds.clear();
    userId = userIds.find((known) => known === id);
  };
  const tapCounts = new Map<string, number>();
  const note = (text: string) => void journal.push(text);

  const start = async (path = '/') => {
    awaitedRoomId = undefined;
    await page.goto(path);
  };
  /** Asked about a place that somebody has just sent. It stays on top, wherever a notification leads them. */
  async function declinePlace(): Promise<void> {
    const question = page.getByRole('alertdialog', { name: 'Is this where the site is?' });
    if (await question.isVisible()) await question.getByRole('button', { name: 'No, thanks' }).tap();
  }
  async function untilIn(roomId: string): Promise<void> {
    await expect
      .poll(async () => {
        await declinePlace();
        return readRoom(page);
      }, patience)
      .toBe(roomId);
    knownRoomIds.add(roomId);
  }
  /** Whoever was making a conversation, or about to send photos, when they left the app comes back to that first. */
  const begun = page
    .getByRole('heading', { name: /^(New project conversation|Localize your jobsite|Add members|Information)$/ })
    .or(page.getByPlaceholder('Add a comment…'));
  async function untilHome(): Promise<void> {
    await expect(begun.or(button(page, 'Menu')).first()).toBeVisible(patience);
    // It may come only after home.
    await expect(async () => {
      if (!(await button(page, 'Menu').isVisible())) await take.findWayOut();
      await expect(button(page, 'Menu')).toBeVisible({ timeout: 500 });
    }).toPass(patience);
    expect(await readRoom(page)).toBeUndefined();
  }
  async function giveAddress(id: UserId): Promise<void> {
    await field(page, 'Email Address').fill(`${id}@zelfor.example`);
    // Just out of a basement, the app may not know of the network yet, and says so.
    await expect(async () => {
      await page.keyboard.press('Enter');
      await expect(field(page, 'Password')).toBeVisible({ timeout: 3000 });
    }).toPass(patience);
    await field(page, 'Password').fill('secret1');
    await page.keyboard.press('Enter');
    await expect.poll(() => readUserId(page), patience).toBe(id);
    setUser(id);
  }
  async function signIn(): Promise<void> {
    const id = random.pick(userIds);
    note(`${id} signs in`);
    if (!(await button(page, 'Start').isVisible())) await start();
    await button(page, 'Start').tap();
    const byMail = page.getByRole('link', { name: 'Use my email address' });
    await byMail.or(field(page, 'Email Address')).first().waitFor();
    if (await byMail.isVisible()) await byMail.tap();
    await giveAddress(id);
    if (awaitedRoomId && roomsOf[id].some((roomId) => roomId === awaitedRoomId)) await untilIn(awaitedRoomId);
    else await untilHome();
    awaitedRoomId = undefined;
  }
  async function followNotification(roomId: string): Promise<void> {
    note(`  to ${roomId}`);
    await clickNotification(page, roomId);
    await untilIn(roomId);
  }

  /** The phone takes another network: what still waits for an answer fails at once, not after a minute. */
  const leaveBasement = () => {
    network.cut();
    network.restore();
  };

  /** What somebody had written in a conversation that they lost comes back to them, and stays on top until they close it. */
  async function closeReturnedWords(): Promise<void> {
    const returned = page.getByRole('alertdialog').filter({ hasText: "You'll no longer see its messages." });
    if (await returned.isVisible()) await returned.getByRole('button', { name: 'Close' }).tap();
  }

  const take: Record<Step, () => Promise<void>> = {
    /** Half the time what was tapped least so far: it leads to screens that chance alone would hardly find. */
    async tap() {
      const all = await readOpenPressables(page);
      const countOf = ({ name }: { name: string }) => tapCounts.get(name) ?? 0;
      const least = Math.min(...all.map(countOf));
      const chosen = random.pick(random.chance(0.5) ? all.filter((one) => countOf(one) === least) : all);
      if (!chosen) return;
      tapCounts.set(chosen.name, countOf(chosen) + 1);
      note(`  "${chosen.name}"`);
      const element = page.locator(pressable).nth(chosen.index);
      // It may have gone, or lie behind something else.
      await element.tap({ timeout: 500 }).catch(() => {});
    },
    async type() {
      const chosen = random.pick(await page.locator(editable).all());
      const name = await chosen?.getAttribute('aria-label', { timeout: 500 }).catch(() => null);
      if (!chosen || forbidden.test(name ?? '')) return;
      const text = random.pick(['a', 'roof', '@', '12']);
      note(`  "${text}" into "${name}"`);
      await chosen.pressSequentially(text, { timeout: 500 }).catch(() => {});
    },
    /** As on a phone. The browser's own "back" would also leave the app. */
    goBack: () => page.keyboard.press('Escape'),
    async clickNotification() {
      if (userId) await followNotification(random.pick(roomsOf[userId]));
    },
    async openRoomLink() {
      const roomId = random.pick(roomsOf[userId ?? random.pick(userIds)]);
      note(`  ${roomId}`);
      await start(`/conversations/${encodeURIComponent(roomId)}`);
      if (userId) await untilIn(roomId);
      else awaitedRoomId = roomId;
    },
    async openRoomWithoutNetwork() {
      const roomId = random.pick([...knownRoomIds]);
      if (!roomId) return;
      random.pick([network.cut, network.fallSilent])();
      await followNotification(roomId);
      leaveBasement();
    },
    async goOnWithoutNetwork() {
      random.pick([network.cut, network.fallSilent])();
      for (const step of random.several(8, () => random.pick(['tap', 'tap', 'type'] as const))) await take[step]();
      leaveBasement();
    },
    async loseRoom() {
      // Whoever is on the way to another screen is told on the way back.
      await page.waitForTimeout(500);
      const roomId = await readRoom(page);
      // Nobody else rules a room that somebody has made on the way.
      const isKnown = Object.values(roomsOf).some((roomIds) => roomIds.some((id) => id === roomId));
      if (!userId || !isKnown) return;
      note(`  ${roomId}`);
      const change = (payload: object) => callAs(backEnd, 'owner', 'changeRoomUsers', { roomId, ...payload });
      expect(await change({ removedUserIds: [userId] })).toMatchObject({ status: 200 });
      await expect.poll(() => readRoom(page), patience).toBeUndefined();
      // On the way home people come by what they have yet to share, to send or to make.
      const share = page.getByRole('heading', { name: 'Send on ...' });
      await expect(button(page, 'Menu').or(share).or(begun).first()).toBeVisible(patience);
      // Nobody is taken back while the conversation still slides away.
      await page.waitForTimeout(1000);
      await closeReturnedWords();
      expect(await change({ addedUserIds: [userId] })).toMatchObject({ status: 200 });
    },
    async followInvitation() {
      const presentId = userId;
      const answer = random.pick(['Continue as', 'Change account', 'Cancel']);
      const id = (answer === 'Continue as' && presentId) || random.pick(userIds);
      const roomId = random.pick(roomsOf[id]);
      const key = `${journal.length}`;
      await backEnd.write(`invitations/${key}`, { poolId: getPoolId(roomId), roomId, isForGuests: true });
      if (random.chance(0.3)) network.loseNextAnswer(random.pick(['checkInviteLink', 'joinInviteLink']));
      await start(`/invites/room/${key}`);
      await expect(page.getByRole('heading', { name: `Join the conversation ${roomId}` })).toBeVisible(patience);
      if (presentId) {
        note(`  "${answer}" for ${roomId}`);
        await page.getByRole('alertdialog').getByRole('button', { name: answer }).tap();
        if (answer === 'Continue as') await button(page, 'Continue').tap();
        if (answer !== 'Change account') return untilHome();
        setUser(undefined);
      }
      if (random.chance(0.3)) {
        await button(page, 'Close').tap();
        await expect(button(page, 'Start')).toBeVisible(patience);
        return;
      }
      note(`  ${id} joins ${roomId}`);
      await giveAddress(id);
      await button(page, 'Continue').tap();
      await untilHome();
    },
    async signInByLink() {
      const id = random.pick(userIds.filter((other) => other !== userId));
      const isWelcome = !userId || random.chance(0.7);
      note(`  ${id}, who ${isWelcome ? 'is' : "isn't"} welcome`);
      await start(`/auth?token=${await backEnd.customToken(id)}`);
      const answer = isWelcome ? 'Change account' : 'Cancel';
      if (userId) await page.getByRole('alertdialog').getByRole('button', { name: answer }).tap();
      if (isWelcome) setUser(id);
      await expect.poll(() => readUserId(page), patience).toBe(userId);
      await untilHome();
    },
    async signOutElsewhere() {
      if (!userId) return;
      const other = await context.newPage();
      await other.goto('/');
      await button(other, 'Menu').tap();
      await button(other, 'Disconnect').tap();
      await other.getByRole('alertdialog').getByRole('button', { name: 'Logout' }).tap();
      await expect(button(page, 'Start')).toBeVisible(patience);
      await other.close();
      setUser(undefined);
    },
    async restartApp() {
      await start();
      if (userId) await untilHome();
    },
    /** Others plan what somebody does while they look at it. */
    async openPlanning() {
      if (!userId) return;
      const id = userId;
      const work = `Work ${journal.length}`;
      note(`  "${work}"`);
      await start('/planning');
      await expect(page.getByRole('heading', { name: 'Planning' })).toBeVisible(patience);
      // The planning shows the work of one workspace, whichever they are in.
      await make((makers) => {
        for (const roomId of roomsOf[id]) makeWork(makers, roomId, id, work);
      });
      await expect(button(page, work).first()).toBeVisible(patience);
    },
    /** As when somebody comes back from another app where they chose this one. */
    async shareText() {
      if (!userId) return;
      await page.evaluate(async () => {
        const form = new FormData();
        form.append('text', 'Seen elsewhere');
        await (await caches.open('received')).put('/shared', new Response(form));
        document.dispatchEvent(new Event('visibilitychange'));
      });
      await expect(page.getByRole('heading', { name: 'Send on ...' })).toBeVisible(patience);
    },
    /** In a basement, where one of the tabs is closed and the other begins anew. */
    async writeInTwoTabs() {
      if (!userId) return;
      const roomId = random.pick(roomsOf[userId]);
      note(`  ${roomId}`);
      const other = await context.newPage();
      const texts: string[] = [];
      for (const tab of [page, other]) {
        await tab.goto(`/conversations/${encodeURIComponent(roomId)}`);
        await expect.poll(() => readRoom(tab), patience).toBe(roomId);
      }
      random.pick([network.cut, network.fallSilent])();
      for (const tab of [page, other]) {
        const text = `Written ${journal.length} ${texts.length}`;
        texts.push(text);
        await tab.locator('#room-text-message-input').fill(text);
        await button(tab, 'Send').tap();
        await waitUntilStored(tab, text);
      }
      await other.close();
      leaveBasement();
      await start();
      await expect(async () => {
        const stored = JSON.stringify(await backEnd.readAll('messages-projection-2n'));
        expect(texts.map((text) => stored.split(`"content":"${text}"`).length - 1)).toEqual([1, 1]);
      }).toPass(patience);
      await untilHome();
    },
    /** What somebody did is there on another phone, too. */
    async changePhone() {
      if (!userId) return;
      const roomId = random.pick(roomsOf[userId]);
      note(`  and looks at ${roomId}`);
      const other = await (await browser.newContext()).newPage();
      await other.goto(`${backEnd.url}/auth?token=${await backEnd.customToken(userId)}`);
      await waitForSignIn(other, userId);
      const path = `/conversations/${encodeURIComponent(roomId)}`;
      await Promise.all([page.goto(path), other.goto(`${backEnd.url}${path}`)]);
      for (const part of ['[aria-label=ConversationFolder]', '[aria-label="See information"]']) {
        for (const phone of [page, other]) await phone.locator(part).tap();
        await expect(async () => {
          const [shown, stored] = [page, other].map((phone) => phone.locator('body').ariaSnapshot());
          expect(await shown).toBe(await stored);
        }).toPass(patience);
      }
      await other.context().close();
    },
    async findWayOut() {
      if (!userId) return;
      const question = page.getByRole('alertdialog', { name: "Your photos won't be sent" });
      await expect(async () => {
        await page.keyboard.press('Escape');
        if (await question.isVisible()) await question.getByRole('button', { name: 'Confirm' }).tap();
        await expect(button(page, 'Menu')).toBeInViewport({ timeout: 500 });
      }).toPass(patience);
    },
  };

  page.on('popup', (popup) => popup.close());
  page.on('console', (message) => {
    if (message.type() === 'error') note(`    ${message.text()} ${message.location().url}`.slice(0, 300));
  });
  await start();
  for (let count = 0; count < stepCount && Date.now() < endsAt; count += 1) {
    if (!userId && random.chance(0.6)) await signIn();
    const step = pickStep();
    note(`${count} ${userId ?? 'nobody'}: ${step}`);
    await take[step]();
    setUser(await readUserId(page));
    expect(errors).toEqual([]);
    await expect.poll(() => readTroubles(page), patience).toEqual([]);
    const others = userIds.filter((id) => id !== userId).map((id) => `diary of ${id}`);
    await expect(page.locator('body')).not.toContainText(new RegExp(others.join('|')), patience);
  }
});
