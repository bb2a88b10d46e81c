/*
 * Tests the ways into and out of the app's screens: links, notifications, invitations, the
 * browser's back button, and changes of user in the same browser. Each test starts with ann and
 * ben sharing the rooms roof and cellar, and adds the accounts or invitations it needs. The
 * recurring question is what must survive a reload, a sign-in or a sign-out, and what must vanish
 * with the person or room it belonged to. Some tests hold up or abort requests to catch the app
 * halfway.
 */
import type { Page } from '@playwright/test';
import { callAs } from '../testing/caller';
import { expect, test } from './support/app';
import { button, clickNotification, field, followLink, giveWay, waitForSignIn, waitUntilStored } from './support/page';

const plan = { filename: 'plan.pdf', downloadUrl: 'http://127.0.0.1/plan' };

test.beforeEach(({ make }) =>
  make(({ makePool, makeUser, makeRoom, makeMessage }) => {
    makePool({ id: 'acme', name: 'Acme Builders' });
    for (const id of ['ann', 'ben']) makeUser({ id, firstName: id, pools: { acme: 'standard' } });
    for (const id of ['roof', 'cellar']) {
      makeRoom({ id, poolId: 'acme', memberIds: ['ann', 'ben'], title: id });
      // The text names its room, so the message helper can tell from the words on screen which
      // conversation is open.
      makeMessage({ roomId: id, senderId: 'ben', text: `In the ${id}` });
    }
    makeMessage({ roomId: 'cellar', senderId: 'ben', type: 'document', attachment: { original: plan } });
  }),
);

const menu = (page: Page) => button(page, 'Menu');
const message = (page: Page, roomId: string) => page.getByText(`In the ${roomId}`, { exact: true });
const room = (page: Page, title: string) => page.getByTestId('ide2e-room-card-title').filter({ hasText: title });

/**
 * Signs in as ann, so the test must have created an account with this address and password
 * beforehand. Enter submits each of the two fields.
 */
async function signInByMail(page: Page): Promise<void> {
  await field(page, 'Email Address').fill('ann@acme.example');
  await page.keyboard.press('Enter');
  await field(page, 'Password').fill('secret1');
  await page.keyboard.press('Enter');
}

test('a link to a conversation waits for the sign-in, and for parts of the app that got lost on the way', async ({
  page,
  backEnd,
}) => {
  await backEnd.createAccount({ userId: 'ann', email: 'ann@acme.example', password: 'secret1' });
  // Each abort applies to one request only. The app has to ask again for a part it failed to get,
  // and the second request goes through.
  for (const part of ['part3', 'en']) await page.route(`**/${part}-*.js`, (route) => route.abort(), { times: 1 });
  await page.goto('/conversations/roof');
  await button(page, 'Start').tap();
  await page.getByRole('link', { name: 'Use my email address' }).tap();
  await signInByMail(page);
  await expect(message(page, 'roof')).toBeInViewport();
  await button(page, 'Close').tap();
  await expect(menu(page)).toBeVisible();
});

test('a link that somebody could not follow yet leads nobody else', async ({ page, backEnd, signIn }) => {
  // Spreading what was read keeps the rest of the profile. The empty job makes the app ask for one
  // before it follows the link, which leaves the link pending when ben logs out.
  await backEnd.write('users/ben', { ...(await backEnd.read('users/ben')), job: '' });
  await backEnd.createAccount({ userId: 'ann', email: 'ann@acme.example', password: 'secret1' });
  await signIn('ben');
  await page.goto('/conversations/roof');
  await page.getByRole('heading', { name: 'What is your job?' }).waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Logout' }).tap();
  await button(page, 'Start').tap();
  await page.getByRole('link', { name: 'Use my email address' }).tap();
  await signInByMail(page);
  await expect(menu(page)).toBeInViewport();
  // Ann is a member of roof as well and could open it, so its absence shows that ben's link was
  // forgotten. The menu is awaited first, because before the app is open this would pass without
  // proving anything.
  await expect(message(page, 'roof')).toHaveCount(0);
});

test('a notification leads out from behind menus and panels, from room to room, and on from a start', async ({
  page,
  signIn,
  finger,
}) => {
  await signIn('ann');
  const { x = 0, y = 0 } = (await room(page, 'roof').boundingBox()) ?? {};
  // A press held until the menu appears, so that the notification has something to lead out from.
  await finger.down({ x, y });
  await page.getByText('Actions').waitFor();
  await finger.up();
  await clickNotification(page, 'cellar');
  await expect(message(page, 'cellar')).toBeInViewport();
  await expect(page.getByText('Actions')).toHaveCount(0);

  await button(page, 'Close').tap();
  await menu(page).tap();
  await button(page, 'Notifications').tap();
  await expect(page.getByText('Only mentions')).toBeInViewport();
  await clickNotification(page, 'roof');
  await expect(page.getByText('Only mentions')).toHaveCount(0);
  await expect(button(page, 'Help')).toBeHidden();
  await expect(message(page, 'roof')).toBeInViewport();
  await clickNotification(page, 'cellar');
  await expect(message(page, 'cellar')).toBeInViewport();
  // Loads the app afresh, so that the next notification is clicked while it is still starting.
  await page.goto('/');
  await clickNotification(page, 'roof');
  await expect(message(page, 'roof')).toBeInViewport();
});

test('whoever a notification leads away from chosen documents can change pages when they are back', async ({
  page,
  signIn,
}) => {
  await signIn('ann');
  await room(page, 'cellar').tap();
  await page.getByRole('tab', { name: 'ConversationFolder' }).tap();
  await page.getByText('All documents').tap();
  // A tap works only if a single element matches. The one document in cellar makes for one month,
  // whose checkbox selects that document.
  await page
    .getByTestId(/^month-/)
    .getByRole('checkbox')
    .tap();
  await expect(page.getByText('1 documents selected')).toBeVisible();
  await clickNotification(page, 'roof');
  await expect(message(page, 'roof')).toBeInViewport();
  await clickNotification(page, 'cellar');
  await expect(message(page, 'cellar')).toBeInViewport();
  // The room has been opened twice by now. If both are in the page, the last tab is that of the
  // later one.
  await expect(page.getByRole('tab', { name: 'PhotoTab' }).last()).toBeEnabled();
});

test('the "back" of the browser is the one of the phone', async ({ page, signIn }) => {
  await page.goto('/');
  await button(page, 'Start').tap();
  await page.goBack();
  await expect(button(page, 'Start')).toBeInViewport();

  await signIn('ann');
  await room(page, 'roof').tap();
  await message(page, 'roof').waitFor();
  // From here each step back undoes one thing: first the conversation, then the panel, the menu
  // and finally the words in the search bar.
  await page.goBack();
  await menu(page).tap();
  await button(page, 'Notifications').tap();
  await expect(page.getByText('Only mentions')).toBeInViewport();
  await page.goBack();
  await expect(page.getByText('Only mentions')).toHaveCount(0);
  await expect(button(page, 'Help')).toBeInViewport();
  await page.goBack();
  await expect(button(page, 'Help')).toBeHidden();
  await page.getByTestId('searchbar').fill('cellar');
  await expect(room(page, 'roof')).toHaveCount(0);
  await page.goBack();
  await expect(room(page, 'roof')).toBeVisible();
  // Nothing is left to go back to, so the app is left.
  const startedAt = await page.evaluate(() => performance.timeOrigin);
  // The time origin belongs to one load of a document, so a new value means that the page was
  // left. Asking in the middle of the change can fail; the catch then gives the old value and the
  // poll goes on.
  await page.goBack();
  await expect.poll(() => page.evaluate(() => performance.timeOrigin).catch(() => startedAt)).not.toBe(startedAt);
});

test('nobody takes the place of whoever is signed in without a question', async ({ page, backEnd, signIn }) => {
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  // Opening this link signs ben in, but as ann is already there, the app has to ask first.
  const link = `/auth?token=${await backEnd.customToken('ben')}`;
  await page.goto(link);
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).tap();
  await expect(menu(page)).toBeVisible();
  await waitForSignIn(page, 'ann');
  // Cancelling has not used up the token, so the same link brings up the question a second time.
  await page.goto(link);
  await giveWay(page);
  await waitForSignIn(page, 'ben');
  await expect(menu(page)).toBeVisible();
});

/**
 * Signs out in a second tab, which shares the storage of the first because both belong to one
 * context. It returns only once the first page shows the start screen, so callers can check at
 * once what is left there.
 */
async function signOutElsewhere(page: Page): Promise<void> {
  const other = await page.context().newPage();
  await other.goto('/');
  await menu(other).tap();
  await button(other, 'Disconnect').tap();
  await other.getByRole('alertdialog').getByRole('button', { name: 'Logout' }).tap();
  await expect(button(page, 'Start')).toBeVisible();
  await other.close();
}

test('a sign-out, even in another window, leaves nothing of its owner on the screen or in the tray', async ({
  page,
  signIn,
}) => {
  await signIn('ann');
  await room(page, 'roof').tap();
  await page.getByRole('button', { name: 'ben ben' }).tap();
  await expect(page.getByRole('dialog')).toBeVisible();
  const countNotifications = () =>
    page.evaluate(async () => (await (await navigator.serviceWorker.ready).getNotifications()).length);
  // Shown through the same registration that is counted, so that the sign-out has something to
  // clear. The count of 1 makes sure that the 0 at the end means something.
  await page.evaluate(async () => (await navigator.serviceWorker.ready).showNotification('In the cellar'));
  expect(await countNotifications()).toBe(1);

  await signOutElsewhere(page);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await expect.poll(countNotifications).toBe(0);
});

test('a question that somebody has left open is not for the next user to answer', async ({ page, backEnd, signIn }) => {
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await menu(page).tap();
  await button(page, 'My profile').tap();
  // Opens the question but leaves it unanswered. It is about ann's account, while the next person
  // at this page will be ben.
  await button(page, 'Delete my account').tap();
  await expect(page.getByRole('alertdialog')).toBeVisible();
  const other = await page.context().newPage();
  await other.goto(`/auth?token=${await backEnd.customToken('ben')}`);
  await giveWay(other);
  // Both tabs must have arrived at ben's home screen before the absence of the question says
  // anything.
  for (const tab of [other, page]) await expect(menu(tab)).toBeInViewport();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
});

test('questions and sheets leave the screen with what they are about', async ({ page, backEnd, signIn }) => {
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  const question = page.getByRole('alertdialog');
  // Goes through the title of the conversation to its details and stops at the question, so ann is
  // still a member afterwards.
  const beginToLeave = async (roomId: string) => {
    await expect(message(page, roomId)).toBeInViewport();
    await page.locator('#conversation-title').tap();
    await page.locator('#room-details-leave-room').tap();
    await expect(question).toBeVisible();
  };
  await room(page, 'roof').tap();
  await beginToLeave('roof');
  await clickNotification(page, 'cellar');
  await expect(question).toHaveCount(0);

  // Has ben remove ann from the room. With the room gone the app must return to its home screen,
  // where the menu is.
  const loseRoom = async (roomId: string) => {
    const change = { roomId, removedUserIds: ['ann'] };
    expect(await callAs(backEnd, 'ben', 'changeRoomUsers', change)).toMatchObject({ status: 200 });
    await expect(menu(page)).toBeInViewport();
  };
  await beginToLeave('cellar');
  await loseRoom('cellar');
  await expect(question).toHaveCount(0);

  // Ann was asked about leaving roof but never agreed, so the room is still in the list.
  await room(page, 'roof').tap();
  await button(page, 'ben ben').tap();
  const sheet = page.getByRole('dialog');
  await expect(sheet).toBeVisible();
  await loseRoom('roof');
  await expect(sheet).toHaveCount(0);
});

test('words that somebody gets back from a conversation wait for them through a sign-out, until they take them', async ({
  page,
  backEnd,
  signIn,
}) => {
  await backEnd.createAccount({ userId: 'ben' });
  await signIn('ann');
  await room(page, 'roof').tap();
  // Typed but not sent. When ann loses the room, these words would be lost with it unless the app
  // handed them back.
  await page.locator('#room-text-message-input').fill('Between us');
  const change = { roomId: 'roof', removedUserIds: ['ann'] };
  expect(await callAs(backEnd, 'ben', 'changeRoomUsers', change)).toMatchObject({ status: 200 });
  const returned = page.getByRole('alertdialog');
  await expect(returned).toContainText('Between us');
  await signOutElsewhere(page);
  // The words are private to ann, so they must not stay on the screen once ann is signed out.
  await expect(returned).toHaveCount(0);

  await page.goto(`/auth?token=${await backEnd.customToken('ann')}`);
  await expect(returned).toContainText('Between us');
  await returned.getByRole('button', { name: 'Copy' }).tap();
  // Copying counts as taking the words. The reload has to wait until storage has let go of them,
  // or they could come back once more.
  await waitUntilStored(page, 'came back', false);
  await page.reload();
  await expect(menu(page)).toBeInViewport();
  await expect(returned).toHaveCount(0);
});

test('an invitation can be left, and outlasts a mistyped address, the end of the app and a slow answer', async ({
  page,
  backEnd,
}) => {
  await backEnd.write('invitations/guest', { poolId: 'acme', roomId: 'roof', isForGuests: true });
  await backEnd.createAccount({ userId: 'ann', email: 'ann@acme.example', password: 'secret1' });
  const title = page.getByRole('heading', { name: 'Join the conversation roof' });
  await page.goto('/invites/room/guest');
  await expect(title).toBeVisible();
  await button(page, 'Close').tap();
  await expect(button(page, 'Start')).toBeVisible();

  await page.goto('/invites/room/guest');
  // The mistyped address has no account yet, whereas ann's was created above. The invitation has
  // to outlast this detour.
  await field(page, 'Email Address').fill('an@acme.example');
  await page.keyboard.press('Enter');
  // On a slow network the account is there long before the app opens.
  await page.route('**/Listen/**', () => {});
  // The connection that the app listens on is held up, so the sign-in goes through without the app
  // getting any further.
  await field(page, 'Password').fill('secret1');
  await page.keyboard.press('Enter');
  // The address turning up in storage shows that the sign-in has been kept. Going back earlier
  // would not test the slow answer.
  await page.waitForFunction(() => Object.values(localStorage).some((entry) => entry.includes('an@acme.example')));
  await button(page, 'Back').tap();
  await expect(title).toBeInViewport();
  await page.unroute('**/Listen/**');

  // This address says nothing of the invitation, so the app has to remember it from before.
  await page.goto('/');
  // Holds the request to join until the password field is gone, which checks the screen while the
  // answer is still outstanding.
  await page.route('**/*joinInviteLink', async (route) => {
    await expect(field(page, 'Password')).toHaveCount(0);
    await route.continue();
  });
  await signInByMail(page);
  await expect(page.getByText('You have successfully joined the shared conversation')).toBeVisible();
});

test('an invitation that the network holds up waits for it, even past the end of the app, and can be left', async ({
  page,
  backEnd,
}) => {
  await backEnd.write('invitations/guest', { poolId: 'acme', roomId: 'roof', isForGuests: true });
  const waiting = page.getByRole('heading', { name: 'Waiting for network' });
  // A handler that neither continues, fulfils nor aborts leaves the request hanging, as a stalled
  // network would.
  await page.route('**/*checkInviteLink', () => {});
  await page.goto('/invites/room/guest');
  await expect(waiting).toBeVisible();
  await button(page, 'Continue without the invitation').tap();
  await expect(button(page, 'Start')).toBeVisible();

  await page.goto('/invites/room/guest');
  await expect(waiting).toBeVisible();
  // The first reload is still held up and must come back to the same waiting screen. After
  // unroute, a second one asks again and gets its answer.
  await page.reload();
  await expect(waiting).toBeVisible();
  await page.unroute('**/*checkInviteLink');
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Join the conversation roof' })).toBeVisible();
});

test('invitations opened in the middle of work take nobody away from it unless they join', async ({
  page,
  backEnd,
  signIn,
}) => {
  // Each new workspace is a copy of acme under another name, and its id also serves as the id of
  // its invitation, as in /invites/pool/tower.
  for (const [poolId, name] of Object.entries({ tower: 'Tower', bridge: 'Bridge' })) {
    await backEnd.write(`pools/${poolId}`, { ...(await backEnd.read('pools/acme')), name });
    await backEnd.write(`invitations/${poolId}`, { poolId, isForGuests: false });
  }
  const alert = page.getByRole('alertdialog');
  const words = page.locator('#room-text-message-input');
  await signIn('ann');
  await room(page, 'roof').tap();
  // The unsent words are the measure here: as long as they stand in the field, the conversation
  // was not left.
  await words.fill('The crane is');
  // No invitation with this id was written, so the app has to say that the link no longer works.
  await followLink(page, '/invites/pool/ended');
  await expect(alert).toContainText('This link is no longer active');
  await alert.getByRole('button').tap();
  await expect(words).toHaveValue('The crane is');

  await followLink(page, '/invites/pool/tower');
  await expect(alert).toContainText('Tower');
  await followLink(page, '/invites/pool/bridge');
  await expect(alert).toContainText('Bridge');
  // The second invitation takes the place of the first instead of stacking a question on top of
  // it.
  await expect(alert).toHaveCount(1);
  // Looks at the screen while the request is held: progress is shown, and the conversation with
  // its words is still there.
  await page.route('**/*joinInviteLink', async (route) => {
    await expect(page.getByRole('progressbar').first()).toBeInViewport();
    await expect(words).toHaveValue('The crane is');
    await route.continue();
  });
  await alert.getByRole('button', { name: 'Continue as ann' }).tap();
  await expect(page.getByText('Congrats! You have joined the workspace: Bridge')).toBeVisible();
});

test('whoever is signed in joins by an invitation as they are, or stays where they are', async ({
  page,
  backEnd,
  signIn,
}) => {
  await backEnd.write('pools/tower', { ...(await backEnd.read('pools/acme')), name: 'Tower' });
  await backEnd.write('invitations/tower', { poolId: 'tower', isForGuests: false });
  await signIn('ann');
  await expect(menu(page)).toBeVisible();
  const answer = (name: string) => page.getByRole('alertdialog').getByRole('button', { name }).tap();
  // Opened once to refuse and once to accept. Cancelling leaves the invitation usable and ann
  // signed in.
  await page.goto('/invites/pool/tower');
  await answer('Cancel');
  await expect(menu(page)).toBeVisible();
  await page.goto('/invites/pool/tower');
  await expect(page.getByRole('heading', { name: 'Join the workspace Tower' })).toBeVisible();
  await answer('Continue as ann');
  await page.getByText('Congrats! You have joined the workspace: Tower').waitFor();
  // Joining must not swap the account: ann is still the one signed in, and the menu lists Tower
  // afterwards.
  await waitForSignIn(page, 'ann');
  await button(page, 'Continue').tap();
  await menu(page).tap();
  await expect(button(page, 'Tower')).toBeVisible();
});
