/*
 * Takes people through their first minutes in the app: signing in by phone, creating a workspace
 * or following an invitation, and the ways in which that gets interrupted. The helpers each do one
 * step and leave the page ready for the next, so their order matters: a code has to be requested
 * before it can be entered, and the name is asked for after it. Two of the flows also record the
 * titles drawn on the way, to catch screens that flash up in between. Elsewhere documents are
 * written straight to the back end to set up rare situations.
 */
import type { Page } from '@playwright/test';
import type { BackEnd } from '../testing/backEnd';
import { expect, test } from './support/app';
import { button, catchShared, field, waitUntilStored } from './support/page';

const heading = (page: Page, name: string) => page.getByRole('heading', { name });

declare global {
  interface Window {
    /** The titles that were to be seen, in the order in which they came. */
    titles: Set<string>;
  }
}

/** Looks at every frame that is drawn: one that doesn't belong there is seen by people too, however short. */
function watchTitles(): void {
  // Kept on the window, because this function runs in the page and the test fetches the result
  // later. A set keeps titles in the order of their first appearance, so one that comes back isn't
  // listed twice. Loading the page anew would lose it.
  window.titles = new Set();
  const look = () => {
    // The next look is booked first, so that the watch goes on even if this one fails.
    requestAnimationFrame(look);
    const titles = document.querySelectorAll('[role=heading], h1, [role=status]');
    // Runs of white space become one blank, so a title broken over two lines reads like one on a
    // single line.
    for (const { textContent } of titles) window.titles.add(textContent?.replace(/\s+/g, ' ') ?? '');
    // A frame without any title leaves a trace too, and so an empty screen between two steps makes
    // the comparison of the lists fail.
    if (titles.length === 0) window.titles.add('nothing to read');
  };
  look();
}

const readTitles = (page: Page) => page.evaluate(() => [...window.titles]);

async function requestCode(page: Page, number: string): Promise<void> {
  await field(page, 'Phone number').fill(number);
  await button(page, 'Next').tap();
  // The focus shows that the step for the code has opened. Only then is it worth looking for the
  // text message or loading the page anew.
  await expect(field(page, 'Verification code')).toBeFocused();
}

async function enterCode(page: Page, backEnd: BackEnd): Promise<void> {
  const [message] = await backEnd.sent('sms');
  // Picks the first six digits in a row: "Code 123456." gives "123456". Without a message the
  // field stays empty and the next step of the test fails.
  await field(page, 'Verification code').fill(/\d{6}/.exec(message?.text ?? '')?.[0] ?? '');
  await page.keyboard.press('Enter');
}

async function signInByPhone(page: Page, backEnd: BackEnd, number: string): Promise<void> {
  await requestCode(page, number);
  await enterCode(page, backEnd);
}

async function giveName(page: Page, firstName: string, lastName: string): Promise<void> {
  // What is typed goes to whatever has the focus, so that has to be awaited. The first Enter leads
  // on to the last name, the second one finishes the step.
  await expect(field(page, 'First Name')).toBeFocused();
  await page.keyboard.type(firstName);
  await page.keyboard.press('Enter');
  await page.keyboard.type(lastName);
  await page.keyboard.press('Enter');
}

async function choose(page: Page, answer: string): Promise<void> {
  await page.getByText(answer, { exact: true }).tap();
  // There may be more than one such button on the page, and without choosing one the tap would be
  // refused as ambiguous.
  await button(page, 'Next').last().tap();
}

test('a newcomer creates a workspace and a colleague joins it by a link', async ({ page, browser, backEnd }) => {
  test.slow();
  await page.goto('/');
  await expect(heading(page, 'Reconcile the field and the office')).toBeVisible();
  // Starts once the first title is there, so that the loading of the page isn't recorded as an
  // empty screen.
  await page.evaluate(watchTitles);
  await button(page, 'Start').tap();
  await signInByPhone(page, backEnd, '7700900111');
  await giveName(page, 'Ann', 'Smith');
  await button(page, 'I am the first to use Zelfor').tap();
  await expect(field(page, 'Workspace identifier')).toBeFocused();
  await page.keyboard.type('Acme Ltd');
  // Enter is pressed only after the name has been found free. "Acme Ltd" becomes the identifier
  // "acme-ltd", as the invitation and the colleague's pages show.
  await expect(page.getByText('This workspace identifier is available')).toBeVisible();
  await page.keyboard.press('Enter');
  await choose(page, 'Construction');
  await choose(page, 'Head of company');
  await choose(page, '< 5 people');
  await field(page, 'Email').fill('ann@acme.example');
  await button(page, 'Next').last().tap();
  await choose(page, 'Other');

  // Has to listen before the button is tapped, or the shared text could be missed. The promise
  // keeps its value, so it can be awaited twice.
  const shared = catchShared(page);
  await button(page, 'Send invite link').tap();
  expect(await shared).toContain('the acme-ltd team is chatting on Zelfor');
  // The link reaches from "http" to the next white space.
  const [link = ''] = /http\S+/.exec(await shared) ?? [];
  await button(page, 'Next').tap();
  await expect(heading(page, 'Conversations')).toBeVisible();
  // Compared as a whole and in order: a title too many, such as a step flashing up, fails just
  // like a missing one.
  expect(await readTitles(page)).toEqual([
    'Reconcile the field and the office',
    'Enter your phone number',
    '6-digits code',
    'Last Step',
    'Welcome to Zelfor!',
    'What is your company or team name ?',
    'In what industry do you work?',
    'What is your job?',
    'What is the size of your company?',
    'What is your professional e-mail?',
    'How did you know us?',
    'Who is working with you?',
    // The phone has then said whether the app may read them.
    'Allow access to your contacts',
    'Creating your workspace',
    'Conversations',
  ]);

  // A context of its own has nothing of Ann's stored, so the link is opened as on somebody else's
  // device.
  const colleague = await (await browser.newContext({ baseURL: backEnd.url })).newPage();
  await colleague.goto(link);
  await expect(heading(colleague, 'Join the workspace acme-ltd')).toBeVisible();
  await colleague.evaluate(watchTitles);
  await colleague.getByRole('link', { name: 'Use my phone number' }).tap();
  await signInByPhone(colleague, backEnd, '7700900222');
  await giveName(colleague, 'Ben', 'Jones');
  await expect(heading(colleague, 'Congrats! You have joined the workspace: acme-ltd')).toBeVisible();
  await button(colleague, 'Continue').tap();
  await choose(colleague, 'Construction Foreman');
  await expect(colleague.getByText('Create your first project')).toBeVisible();
  await button(colleague, 'Menu').tap();
  await expect(button(colleague, 'acme-ltd')).toBeVisible();
  // Shorter than Ann's list: the workspace exists, so neither its name nor anything about the
  // company is asked, only the colleague's own job.
  expect(await readTitles(colleague)).toEqual([
    'Join the workspace acme-ltd',
    '6-digits code',
    'Last Step',
    'Congrats! You have joined the workspace: acme-ltd',
    'What is your job?',
    'Conversations',
  ]);
});

test('a guest is let into one conversation and sees nothing else', async ({ page, backEnd, make }) => {
  await make(({ makePool, makeUser, makeRoom }) => {
    makePool({ id: 'acme', name: 'Acme Builders' });
    makeUser({ id: 'ann', pools: { acme: 'owner' } });
    makeRoom({ id: 'roof', poolId: 'acme', memberIds: ['ann'], title: 'Roof' });
    // Open to the whole workspace, unlike the roof. Without such a room the test couldn't tell
    // that a guest is kept out of what ordinary members may see.
    makeRoom({ id: 'cellar', poolId: 'acme', memberIds: ['ann'], title: 'Cellar', visibility: 'pool' });
  });
  await backEnd.createAccount({ userId: 'gus', phoneNumber: '+447700900333' });
  await backEnd.write('invitations/guest', { poolId: 'acme', roomId: 'roof', isForGuests: true });
  await page.goto('/invites/room/guest');
  await page.getByRole('link', { name: 'Use my phone number' }).tap();
  await signInByPhone(page, backEnd, '7700900333');
  await giveName(page, 'Gus', 'Guest');
  await expect(heading(page, 'Congrats! You have successfully joined the shared conversation!')).toBeVisible();
  await button(page, 'Continue').tap();
  await button(page, 'Menu').tap();
  await expect(button(page, 'Acme Builders (guest)')).toBeVisible();
  // What the back end holds counts here, not only the screen: the guest has an entry for the room
  // of the invitation and none for the other.
  expect(await backEnd.read('userRooms/roof@gus')).toBeDefined();
  expect(await backEnd.read('userRooms/cellar@gus')).toBeUndefined();
});

test.describe('the name of a workspace', () => {
  test.beforeEach(async ({ page, make, signIn }) => {
    await make(({ makePool, makeUser }) => {
      makePool({ name: 'taken' });
      // Has no workspace yet, which is why the app offers to create one after signing in.
      makeUser({ id: 'ann' });
    });
    await signIn('ann');
    await button(page, 'I am the first to use Zelfor').tap();
    await expect(field(page, 'Workspace identifier')).toBeFocused();
  });

  test('that is taken can be changed', async ({ page }) => {
    await page.keyboard.type('taken');
    // What the keyboard of a small phone leaves.
    await page.setViewportSize({ width: 360, height: 360 });
    // A ratio of 1 asks for the whole element: neither the message nor the button may be cut off
    // by the keyboard.
    await expect(page.getByText('This workspace identifier is already taken')).toBeInViewport({ ratio: 1 });
    await expect(button(page, 'Next')).toBeInViewport({ ratio: 1 });
    await expect(button(page, 'Next')).toBeDisabled();
    // Typed after what is there, and the blank becomes a hyphen: "taken" and " 2" give "taken-2".
    await page.keyboard.type(' 2');
    await expect(field(page, 'Workspace identifier')).toHaveValue('taken-2');
    await button(page, 'Next').tap();
    await expect(heading(page, 'In what industry do you work?')).toBeVisible();
  });

  test('outlasts a lost network', async ({ page, context }) => {
    const failure = page.getByText('Error accessing the server, please try again later');
    await page.keyboard.type('acme');
    // The name has to be known as free before the network goes, so that it's the creation that
    // fails and not the check.
    await expect(button(page, 'Next')).toBeEnabled();
    await context.setOffline(true);
    await button(page, 'Next').tap();
    // The network may come back any moment, so it's tried for a while.
    await expect(failure).toBeVisible({ timeout: 30_000 });
    await expect(field(page, 'Workspace identifier')).toHaveValue('acme');

    // Whether another one is free can't be told now. It's asked again as soon as it can.
    await page.keyboard.type('-2');
    // One for the creation that failed and one for the check of the new name.
    await expect(failure).toHaveCount(2);
    await expect(button(page, 'Next')).toBeDisabled();
    await context.setOffline(false);
    // The tap waits until the button is enabled, which happens only when the check has been made
    // again with the network back.
    await button(page, 'Next').tap();
    await expect(heading(page, 'In what industry do you work?')).toBeVisible();
  });

  test('is not asked for twice when the answer gets lost', async ({ page }) => {
    await page.route('**/app/*createOwnWorkspace', async (route) => {
      // The request does reach the server, but its answer is thrown away, for repeated attempts
      // too. The workspace then exists while the app has heard nothing of it, and its name must
      // not be reported as taken.
      await route.fetch();
      await route.abort();
    });
    await page.keyboard.type('acme');
    await button(page, 'Next').tap();
    await expect(heading(page, 'In what industry do you work?')).toBeVisible();
  });
});

// Each row takes away one answer, and the app should open at the question that belongs to it. The
// empty one takes nothing away, which leaves the question about the e-mail.
for (const [question, missing] of [
  ['In what industry do you work?', { companyInfos: {} }],
  ['What is your job?', { job: '' }],
  ['What is your professional e-mail?', {}],
] as const) {
  test(`a guest who has created a company can go back to the other one from "${question}"`, async ({
    page,
    backEnd,
    make,
  }) => {
    await make(({ makePool, makeUser }) => {
      makePool({ id: 'acme', name: 'Acme Builders' });
      makePool({ id: 'own', name: 'Gus and Sons', creatorId: 'gus' });
      makeUser({ id: 'gus', pools: { own: 'owner', acme: 'external' }, job: 'headOfCompany' });
    });
    // The job belongs to the person, the rest to the workspace: a row with "job" changes
    // users/gus, the other two pools/own.
    const changed = 'job' in missing ? 'users/gus' : 'pools/own';
    // Spread over the document as it was read, so that its other fields stay as they were made.
    await backEnd.write(changed, { ...(await backEnd.read(changed)), ...missing });
    await backEnd.write('onboarding/gus', { shouldShowPoolOnboarding: true });
    await backEnd.createAccount({ userId: 'gus', phoneNumber: '+447700900333' });
    await page.goto(`/auth?token=${await backEnd.customToken('gus')}&poolId=own`);
    await expect(heading(page, question)).toBeVisible();
    await button(page, 'Back').tap();
    await button(page, 'Menu').tap();
    await expect(button(page, 'Acme Builders (guest)')).toBeVisible();
  });
}

test('whoever finds the app started anew, back from reading the code, enters it and is still invited', async ({
  page,
  backEnd,
  make,
}) => {
  await make(({ makePool }) => makePool({ id: 'acme', name: 'Acme Builders' }));
  await backEnd.write('invitations/new', { poolId: 'acme', isForGuests: false });
  await page.goto('/invites/pool/new');
  await page.getByRole('link', { name: 'Use my phone number' }).tap();
  await requestCode(page, '7700900333');
  // The number is stored as the field formats it. Loading the page before that would lose the step
  // that the test wants to come back to.
  await waitUntilStored(page, '+44 7700 900333');
  await page.reload();
  // The app has come back at the code, and from there the invitation still has to be within reach.
  await button(page, 'Back').tap();
  await expect(heading(page, 'Join the workspace Acme Builders')).toBeInViewport();
  await page.reload();
  await page.getByRole('link', { name: 'Use my phone number' }).tap();
  await requestCode(page, '7700900333');
  await waitUntilStored(page, '+44 7700 900333');
  await page.reload();
  // The code was requested before the page was loaded anew, and has to be accepted after it.
  await enterCode(page, backEnd);
  await giveName(page, 'Ben', 'Jones');
  await expect(heading(page, 'Congrats! You have joined the workspace: Acme Builders')).toBeVisible();
});

test('an invitation that is no longer good leads back to where people were', async ({ page, make, signIn }) => {
  // The alert can be left in two ways, and both have to lead to the start page while nobody is
  // signed in.
  for (const name of ['OK', 'Close']) {
    await page.goto('/invites/pool/gone');
    await expect(heading(page, 'This link is no longer active')).toBeVisible();
    await button(page, name).tap();
    await expect(button(page, 'Start')).toBeVisible();
  }

  await make(({ makePool, makeUser }) => {
    makePool({ id: 'acme', name: 'Acme Builders' });
    makeUser({ id: 'ann', pools: { acme: 'owner' } });
  });
  await signIn('ann');
  await expect(button(page, 'Menu')).toBeVisible();
  await page.goto('/invites/pool/gone');
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).tap();
  // Under an alert it would be visible too, but out of reach.
  await button(page, 'Menu').tap({ trial: true });
});

test('whoever signs in for an invitation that is not for them stays signed in', async ({ page, backEnd, make }) => {
  await make(({ makePool, makeUser }) => {
    makePool({ id: 'acme', name: 'Acme Builders' });
    makePool({ id: 'own', name: 'Smith and Sons' });
    makeUser({ id: 'ann', pools: { own: 'standard' } });
  });
  await backEnd.createAccount({ userId: 'ann', phoneNumber: '+447700900333' });
  await backEnd.write('invitations/old', { poolId: 'acme', isForGuests: false });
  // Shuts Ann out of the workspace that invites, so the invitation exists but doesn't hold for
  // her.
  await backEnd.write('exclusions/acme@ann', { placeId: 'acme', userId: 'ann' });
  await page.goto('/invites/pool/old');
  await page.getByRole('link', { name: 'Use my phone number' }).tap();
  await signInByPhone(page, backEnd, '7700900333');
  const news = page.getByRole('alertdialog').filter({ hasText: 'This link is no longer active' });
  await news.getByRole('button', { name: 'OK' }).tap();
  await button(page, 'Menu').tap();
  // Her own workspace is still there: the refusal has ended the invitation, not the session.
  await expect(button(page, 'Smith and Sons')).toBeVisible();
});
