/*
 * Drives the making of a project conversation through a touch screen, from its name to the last
 * confirmation, then reads the stored rooms to see what was really kept. Each test fills the back
 * end through `acme` and signs in as Ann. The steps come in a fixed order: name, place, people,
 * and a last form with the room's properties. The room is already stored once the name is given,
 * long before the last confirmation, which is why lost answers, restarts, a change of workspace
 * and a deletion can each break in halfway.
 */
import type { Page } from '@playwright/test';
import { roomColumns } from '../service/makers/roomColumns';
import { column, rootSection } from '../service/makers/schemaElements';
import type { BackEnd } from '../testing/backEnd';
import { callAs } from '../testing/caller';
import type { Make } from '../testing/makeDocuments';
import { startNetwork } from '../testing/network';
import { expect, test } from './support/app';
import {
  button,
  catchShared,
  clickNotification,
  field,
  giveWay,
  liftFinger,
  waitForSignIn,
  waitUntilStored,
} from './support/page';

/**
 * Gus belongs to no pool, so an invitation is his only way in here. The room `office` is there
 * before each test begins, and `readNewRooms` leaves it out by that id; under another id it would
 * count as a new room.
 */
const acme: Make = ({ makePool, makeUser, makeSchema, makeSchemaTemplate, makeRoom }, { collection }) => {
  const { roomSchemaId } = makePool({ id: 'acme', name: 'Acme Builders' });
  const access = column('access', 'Access', { type: 'longText' });
  // The room schema comes with the pool, so it is updated here rather than made. The added
  // `access` column gives the tests a text to fill in and to read back from
  // `record.properties.access`.
  collection('schemas-projection-48').update(roomSchemaId, {
    rootSection: rootSection([...roomColumns('en'), access]),
  });
  makeUser({ id: 'ann', firstName: 'Ann', pools: { acme: 'owner' } });
  // Keys are ids and values are first names, so `eli` appears on screen as Élie. The accent is
  // there for the search, which types `elie` and must still find him.
  for (const [id, firstName] of Object.entries({ ben: 'Ben', cara: 'Cara', dan: 'Dan', eli: 'Élie' })) {
    makeUser({ id, firstName, pools: { acme: 'standard' } });
  }
  makeUser({ id: 'gus', firstName: 'Gus' });
  // Two schemas make the `1/2` and `2/2` of the first test. Both checklist templates belong to
  // `tasks`, so without that schema there is no checklist to choose.
  makeSchema({ id: 'tasks', poolId: 'acme', name: 'Tasks', type: 'checkbox' });
  makeSchema({ id: 'defects', poolId: 'acme', name: 'Defects' });
  makeSchemaTemplate({ poolId: 'acme', schemaId: 'tasks', name: 'Handover' });
  makeSchemaTemplate({ poolId: 'acme', schemaId: 'tasks', name: 'Scaffolding' });
  makeRoom({ id: 'office', poolId: 'acme', memberIds: ['ann', 'ben'], title: 'Office', visibility: 'pool' });
};

const titles = (page: Page) => page.getByTestId('ide2e-room-card-title');
const nameField = (page: Page) => field(page, 'Project conversation name');
/**
 * The name goes into a pattern that may match anywhere in the label, so a longer label still fits.
 * Characters with a meaning in patterns would have to be escaped first.
 */
const person = (page: Page, name: string) => page.getByRole('checkbox', { name: new RegExp(`Select ${name}`) });
const newRoom = (page: Page) => button(page, 'New project conversation');

/**
 * Asks the back end and not the screen, so a second room would be found even if no page showed it.
 * The type covers just the fields that the tests read, and nothing checks it at run time.
 */
async function readNewRooms(backEnd: BackEnd) {
  const rooms = (await backEnd.readAll('rooms')) as unknown as {
    id: string;
    emoji: string;
    members: object;
    record: { properties: Record<string, { value?: unknown }> };
  }[];
  return rooms.filter(({ id }) => id !== 'office');
}

/** As on the console's page, which has an address of its own. */
async function setFlag(backEnd: BackEnd, name: string, value: string): Promise<void> {
  // `fetch` follows redirects, so the `url` of its answer tells where the console ended up. Its
  // origin can differ from that of `backEnd.url`, and the form has to go to the former.
  const { origin } = new URL((await fetch(`${backEnd.url}/console`)).url);
  const body = new URLSearchParams({ name, value });
  await fetch(`${origin}/console/flags`, { method: 'POST', headers: { origin }, body });
}

test('a site gets its name, its place, its people and its checklists, and a guest sees nothing else', async ({
  backEnd,
  make,
  signIn,
  openAs,
  page,
  browser,
}) => {
  await make(acme);
  await setFlag(backEnd, 'ENTER_ROOM_NAME_VARIANT', 'name-and-emoji-with-tip');
  await signIn('ann');
  // Ben's page is open before the site exists, so its title must later reach him without a reload,
  // while Ann is still on the last step.
  const ben = await openAs('ben');
  await expect(titles(ben)).toHaveText(['Office']);

  await newRoom(page).tap();
  await button(page, 'Edit emoji').tap();
  await page.getByRole('dialog').getByTestId('searchbar').fill('construction');
  await page.getByRole('button', { name: '🚧' }).first().tap();
  await nameField(page).fill('12 Station Road');
  await button(page, 'Next').tap();

  await field(page, 'Enter an address or move the map').fill('lyon');
  await page.getByText('Lyon, France').tap();
  await button(page, 'Confirm location').tap();

  for (const name of ['Ben', 'Cara', 'Dan']) await person(page, name).tap();
  // Whoever is out of sight stays chosen.
  await page.getByTestId('searchbar').last().fill('elie');
  await expect(person(page, 'Ben')).toHaveCount(0);
  await expect(person(page, 'Élie')).toBeVisible();
  // Listening starts before the taps that share the link. Awaiting it here would wait for
  // something that no one has done yet.
  const shared = catchShared(page);
  await button(page, 'Invite a new member').tap();
  await button(page, 'An external guest').tap();
  await button(page, 'Send invite link').tap();
  const [invitation = ''] = /http\S+/.exec(await shared) ?? [];
  await button(page, 'Close').last().tap();
  await button(page, 'Next').tap();
  await expect(titles(ben)).toHaveText(['12 Station Road', 'Office']);

  // The place is known by now.
  await expect(page.getByTestId('ide2e-newRoom-status')).toBeVisible();
  // A count of zero would also pass on a form that isn't drawn yet, so the status field is awaited
  // first.
  await expect(page.getByTestId('ide2e-newRoom-geolocation')).toHaveCount(0);
  await field(page, 'Access').tap();
  await page.keyboard.type('By the quay');
  await page.getByText('Status', { exact: true }).tap();
  // A site that offers no tasks begins without checklists.
  for (const offered of ['1/2', '2/2']) {
    // The tap on Tasks is a toggle, and both schemas start out offered. The first round unticks
    // it, leaving `1/2` and no checklist button; the second ticks it again, giving `2/2` and one
    // button.
    await button(page, 'Reports').tap();
    await page.getByRole('checkbox', { name: 'Select Tasks' }).tap();
    await button(page, 'Next').last().tap();
    await expect(button(page, 'Reports')).toContainText(offered);
    await expect(button(page, 'Tasks list')).toHaveCount(offered === '2/2' ? 1 : 0);
  }
  await button(page, 'Tasks list').tap();
  for (const name of ['Handover', 'Scaffolding']) await page.getByRole('checkbox', { name }).tap();
  await button(page, 'Confirm').last().tap();
  await expect(button(page, 'Tasks list')).toContainText('2');
  // The list of checklists had a `Confirm` of its own. Once a single one is left, the next step
  // can only mean the button of the form.
  await expect(button(page, 'Confirm')).toHaveCount(1);
  // Both clicks happen within one task of the page, so no answer can arrive between them. Two taps
  // from the test would leave a gap in which the button might already have changed.
  await button(page, 'Confirm').evaluate((element: HTMLElement) => {
    element.click();
    element.click();
  });
  await expect(page.getByText('12 Station Road')).toBeVisible();
  await expect.poll(async () => (await backEnd.readAll('modularFolders-projection-2n')).length).toBe(4);
  const [room] = await readNewRooms(backEnd);
  // An empty object matches any member's data, so this asks only that the four ids are there: Ann,
  // whom nobody ticked, and Ben, whom the search had hidden.
  expect(room).toMatchObject({ emoji: '🚧', members: { ann: {}, ben: {}, cara: {}, dan: {} } });
  expect(room?.record.properties).toMatchObject({
    access: { value: 'By the quay' },
    geolocation: { value: { address: { description: 'Lyon, France' } } },
  });

  await backEnd.createAccount({ userId: 'gus', email: 'gus@acme.example', password: 'secret1' });
  // A new context shares no storage with Ann's, so Gus arrives signed out. `tap` throws in a
  // context without touch.
  const gus = await (await browser.newContext({ hasTouch: true })).newPage();
  await gus.goto(invitation);
  await field(gus, 'Email Address').fill('gus@acme.example');
  await gus.keyboard.press('Enter');
  await field(gus, 'Password').fill('secret1');
  await gus.keyboard.press('Enter');
  await button(gus, 'Continue').tap();
  // A list must match in full, so seeing Office as well would fail here.
  await expect(titles(gus)).toHaveText(['12 Station Road']);
});

test('a lost network costs nobody the new room, and makes no second one', async ({ backEnd, make, page }) => {
  await make(acme);
  // The app is opened at the network's address, while the test's own reads go straight to the back
  // end and stay out of the disturbance.
  const network = await startNetwork(backEnd.url);
  await backEnd.createAccount({ userId: 'ann' });
  await page.goto(`${network.url}/auth?token=${await backEnd.customToken('ann')}`);
  await waitForSignIn(page, 'ann');
  await newRoom(page).tap();
  await expect(nameField(page)).toBeFocused();
  // Three spaces are no name: Enter leaves the field, but the way on stays shut.
  await nameField(page).fill('   ');
  await page.keyboard.press('Enter');
  await expect(nameField(page)).not.toBeFocused();
  await expect(button(page, 'Next')).toBeDisabled();
  await nameField(page).fill('A'.repeat(10_000));
  // Set before the key press, because it concerns the next call of that name; afterwards the
  // answer might already be through.
  network.loseNextAnswer('createRoomFromRecord');
  await page.keyboard.press('Enter');

  await expect(page.getByRole('heading', { name: 'Localize your jobsite' })).toBeVisible();
  await button(page, 'Ignore').tap();
  await person(page, 'Ben').tap();
  network.loseNextAnswer('changeRoomUsers');
  await button(page, 'Next').tap();
  // Until the members are there the list is merely shorter, so the poll goes on. The count after
  // it shows that the lost answers led to no second room.
  await expect.poll(async () => Object.keys((await readNewRooms(backEnd))[0]?.members ?? {})).toEqual(['ann', 'ben']);
  expect(await readNewRooms(backEnd)).toHaveLength(1);

  await page.context().setOffline(true);
  await button(page, 'Confirm').tap();
  await expect(page.getByText('Action not possible')).toBeVisible();
  await page.context().setOffline(false);
  // The page may need a moment to notice that it is online again, so the tap and its result are
  // tried together. The limits of one second let a failed try end soon and the next begin.
  await expect(async () => {
    await button(page, 'Confirm').tap({ timeout: 1000 });
    await expect(page.getByRole('tab', { name: 'ConversationFolder' })).toBeVisible({ timeout: 1000 });
  }).toPass();
  await network.stop();
});

test('a site that was half made when the app ended is gone on with, by the one who was making it', async ({
  backEnd,
  make,
  signIn,
  page,
}) => {
  await make(acme);
  await signIn('ann');
  // A reload drops all that the page held in memory, so whatever shows up afterwards was stored.
  // Hence each restart follows a wait for the text to be stored.
  const restart = async () => {
    await page.reload();
    await waitForSignIn(page, 'ann');
  };
  await newRoom(page).tap();
  await nameField(page).fill('12 Station Road');
  await waitUntilStored(page, '12 Station Road');
  await restart();
  await expect(nameField(page)).toHaveValue('12 Station Road');
  await button(page, 'Next').tap();
  await field(page, 'Enter an address or move the map').fill('lyon');
  await page.getByText('Lyon, France').tap();
  await waitUntilStored(page, 'Lyon');
  await restart();
  await expect(page.getByText('Lyon, France')).toBeVisible();
  await button(page, 'Confirm location').tap();
  await person(page, 'Cara').tap();
  // Looks for Cara's id at the end of a list. Putting `["cara"]` into a JSON string twice over
  // leaves three backslashes before the closing quote, and each is doubled again in this literal.
  await waitUntilStored(page, 'cara\\\\\\"]');

  await backEnd.createAccount({ userId: 'ben' });
  // Changes the user within the same browser, where Ann's unfinished site stays behind. Ben must
  // not be led into it, and Ann must find it again with Cara still ticked.
  const changeTo = async (userId: string) => {
    await page.goto(`/auth?token=${await backEnd.customToken(userId)}`);
    await giveWay(page);
    await waitForSignIn(page, userId);
  };
  await changeTo('ben');
  await expect(newRoom(page)).toBeInViewport();
  await expect(person(page, 'Dan')).toHaveCount(0);
  await changeTo('ann');
  await expect(person(page, 'Cara')).toBeChecked();
  await button(page, 'Next').tap();
  await field(page, 'Access').fill('By the quay');
  await page.getByText('Status', { exact: true }).tap();
  await waitUntilStored(page, 'By the quay');
  // The map would ask for the position, over a step that has no use for it.
  await page.context().clearPermissions();
  // Clearing took away every permission, so the one for notifications has to be given back.
  await page.context().grantPermissions(['notifications']);
  await restart();
  await expect(field(page, 'Access')).toHaveValue('By the quay');
  await button(page, 'Confirm').tap();
  await expect(page.getByRole('tab', { name: 'ConversationFolder' })).toBeVisible();
  await waitUntilStored(page, 'By the quay', false);
  // Each new room gives one pair, so the outer list of one also shows that the restarts made no
  // second room.
  await expect
    .poll(async () =>
      (await readNewRooms(backEnd)).map(({ members, record }) => [
        Object.keys(members),
        record.properties.access?.value,
      ]),
    )
    .toEqual([[['ann', 'cara'], 'By the quay']]);
  await restart();
  await expect(newRoom(page)).toBeInViewport();
});

test('a notification from another workspace costs nobody the site that they were making', async ({
  make,
  signIn,
  page,
}) => {
  await make((makers, database) => {
    // `acme` makes Ann with one workspace, so she is made once more below with both.
    acme(makers, database);
    makers.makePool({ id: 'beta', name: 'Beta Roofs' });
    makers.makeUser({ id: 'ann', firstName: 'Ann', pools: { acme: 'owner', beta: 'standard' } });
    makers.makeRoom({ id: 'roof', poolId: 'beta', memberIds: ['ann'], title: 'New roof' });
  });
  await signIn('ann');
  await newRoom(page).tap();
  await nameField(page).fill('12 Station Road');
  const visit = async (roomId: string, poolName: string) => {
    // The notice is closed on each visit, because the `Close` near the end of the test is meant
    // for the steps of making the site.
    await clickNotification(page, roomId);
    await expect(page.getByText(`Switched to ${poolName}`)).toBeVisible();
    await button(page, 'Close').last().tap();
  };
  await visit('roof', 'Beta Roofs');
  await expect(titles(page)).toHaveText(['New roof']);
  await expect(nameField(page)).toHaveCount(0);
  // Going back to a room in Acme must be enough to bring the steps back, without a tap on the
  // button for a new conversation.
  await visit('office', 'Acme Builders');
  await expect(nameField(page)).toHaveValue('12 Station Road');
  await liftFinger(page);
  await button(page, 'Close').last().tap();
  await expect(newRoom(page)).toBeInViewport();
  await expect(nameField(page)).toHaveCount(0);
});

test('nobody goes on with a site that is deleted meanwhile', async ({ backEnd, make, signIn, page }) => {
  await make(acme);
  await signIn('ann');
  await newRoom(page).tap();
  await nameField(page).fill('12 Station Road');
  await button(page, 'Next').tap();
  await button(page, 'Ignore').tap();
  await expect(person(page, 'Ben')).toBeVisible();
  const [room] = await readNewRooms(backEnd);
  // Ann's page takes no part in the deletion, so it has to learn of it and leave the steps by
  // itself.
  await callAs(backEnd, 'ann', 'deleteRoom', { roomId: room?.id });
  await expect(newRoom(page)).toBeInViewport();
  await expect(person(page, 'Ben')).toHaveCount(0);
});
