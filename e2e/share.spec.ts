/*
 * Hands photos, files, texts and links to the app as if another one shared them, and follows them
 * into the rooms chosen for them. shareFromOutside posts a form, which loads the app anew, while
 * shareWithOpenApp puts the same kind of form into a cache and wakes the running page. The tests
 * then pick a room, validate, and send, often with a second share or a notification in between.
 * readFiles tells what arrived in the end, room by room and in order of creation.
 */
import type { Page } from '@playwright/test';
import type { BackEnd } from '../testing/backEnd';
import type { Make } from '../testing/makeDocuments';
import { startNetwork } from '../testing/network';
import { expect, test } from './support/app';
import { button, clickNotification, field, waitForSignIn, waitForStart, waitUntilKept } from './support/page';
import { drawPhoto } from './support/photos';
import { dragList, makeReadSite, makeSite, message, openRoom } from './support/site';

type Share = { text?: string; url?: string; files?: readonly { name: string; mimeType: string; buffer: Buffer }[] };

const text = (page: Page, content: string) => page.getByText(content, { exact: true });
/**
 * These radio buttons exist where a room is chosen for a share, so finding one also shows that the
 * app is asking.
 */
const room = (page: Page, title: string) => page.getByRole('radio', { name: `Select ${title}`, exact: true });

/**
 * A second room makes it visible when something goes to the wrong one. Riverside is the title that
 * the room "site" has on screen.
 */
const makeSiteAndYard: Make = (makers) => {
  makeSite(makers);
  makers.makeRoom({ id: 'yard', poolId: 'acme', title: 'Yard', memberIds: ['ann', 'ben'] });
};

/** What a browser sends to an installed app when another one shares something with it. */
async function shareFromOutside(page: Page, appUrl: string, { text = '', url = '', files = [] }: Share): Promise<void> {
  // The form has to be sent from a page outside the app, so the app is left first, and whatever it
  // held only in memory is gone.
  await page.goto('about:blank');
  await page.setContent(`
    <form method="post" enctype="multipart/form-data" action="${appUrl}/shared">
      <textarea name="text"></textarea><input name="url"><input name="files" type="file" multiple><button>Share</button>
    </form>`);
  await page.locator('[name=text]').fill(text);
  await page.locator('[name=url]').fill(url);
  // setInputFiles wants an array that may be changed, so the read-only one is copied.
  await page.locator('[name=files]').setInputFiles([...files]);
  await page.locator('button').click();
  await waitForStart(page);
}

/** The same while the app is open: whoever shares something comes back to it from another one. */
async function shareWithOpenApp(page: Page, shared: { photo: string } | { text: string }): Promise<void> {
  // Arguments of evaluate() are serialized on their way into the page. A plain array of numbers
  // survives that, and is turned back into bytes there.
  const bytes = [...(await drawPhoto())];
  await page.evaluate(
    async ({ shared, bytes }) => {
      const form = new FormData();
      if ('text' in shared) form.append('text', shared.text);
      else form.append('files', new File([new Uint8Array(bytes)], shared.photo, { type: 'image/jpeg' }));
      // The form has to be in the cache before the event is sent, because the event is what makes
      // the app look for it.
      await (await caches.open('received')).put('/shared', new Response(form));
      document.dispatchEvent(new Event('visibilitychange'));
    },
    { shared, bytes },
  );
}

/** Which files each room has got, oldest first. */
async function readFiles(backEnd: BackEnd): Promise<string[]> {
  type Sent = { roomId: string; createdAt: Date; attachment?: { original: { filename: string } } };
  const messages = (await backEnd.readAll('messages-projection-2n')) as unknown as Sent[];
  // Dates become milliseconds for the comparison. Messages without an attachment yield an empty
  // array, which flatMap drops, so a plain text never shows up. A photo in the site reads "site
  // a.jpg".
  return messages
    .sort((one, other) => Number(one.createdAt) - Number(other.createdAt))
    .flatMap(({ roomId, attachment }) => (attachment ? `${roomId} ${attachment.original.filename}` : []));
}

test('photos and a link that another app shares in a basement reach the rooms chosen for them', async ({
  backEnd,
  make,
  openAs,
  page,
}) => {
  await make(makeSiteAndYard);
  // The app is reached through this network rather than directly, so it can be cut off while the
  // test still talks to the back end. The back end restarts with the network's address as its
  // public one, and Ann signs in there by token.
  const network = await startNetwork(backEnd.url);
  await backEnd.restart({ publicUrl: network.url });
  await backEnd.createAccount({ userId: 'ann' });
  await page.goto(`${network.url}/auth?token=${await backEnd.customToken('ann')}`);
  await waitForSignIn(page, 'ann');
  await expect(text(page, 'Yard')).toBeVisible();
  // The next two shares load the app while the network is cut, which works only if the browser has
  // kept it.
  await waitUntilKept(page);

  network.cut();
  const buffer = await drawPhoto();
  const files = ['a.jpg', 'b.jpg', 'c.jpg'].map((name) => ({ name, mimeType: 'image/jpeg', buffer }));
  await shareFromOutside(page, network.url, { files });
  await room(page, 'Yard').tap();
  await button(page, 'Validate').tap();
  await expect(button(page, 'Select')).toHaveCount(3);
  // A room chosen by mistake costs nothing.
  await button(page, 'Close').last().tap();
  // Closing led back to the choice of rooms with the three photos still waiting, so they can go to
  // Riverside instead.
  await room(page, 'Riverside').tap();
  await button(page, 'Validate').tap();
  await expect(button(page, 'Select')).toHaveCount(3);
  await button(page, 'Send').last().tap();
  // Several messages may be on their way, so the check asks for at least one indicator rather than
  // for a single visible one.
  await expect(page.locator('#message-sending-indicator')).not.toHaveCount(0);

  // This loads the app anew while the photos are still unsent, so they have to outlast the page.
  await shareFromOutside(page, network.url, { text: 'Plan of the yard', url: 'https://plans.example/7' });
  await room(page, 'Yard').tap();
  await button(page, 'Validate').tap();
  // Text and link arrive as one message, on a line each.
  await expect(page.getByRole('textbox').last()).toHaveValue('Plan of the yard\nhttps://plans.example/7');
  await button(page, 'Send').last().tap();

  const bens = await openAs('ben');
  network.restore();
  await openRoom(bens, 'yard');
  await expect(bens.getByText('https://plans.example/7')).toBeVisible({ timeout: 30_000 });
  // The yard has no file in this list, so choosing it by mistake sent nothing. The photos also
  // keep the order in which they were shared.
  await expect.poll(() => readFiles(backEnd), { timeout: 30_000 }).toEqual(['site a.jpg', 'site b.jpg', 'site c.jpg']);
  await network.stop();
});

test('what is shared while nobody is signed in waits for whoever signs in next', async ({ backEnd, make, page }) => {
  await make(makeSite);
  await backEnd.createAccount({ userId: 'ann', phoneNumber: '+447700900123' });
  await page.goto('/');
  await waitUntilKept(page);
  const files = [
    { name: 'plan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') },
    { name: 'wall.jpg', mimeType: 'image/jpeg', buffer: await drawPhoto() },
  ];
  await shareFromOutside(page, backEnd.url, { files });
  await expect(button(page, 'Start')).toBeVisible();
  // A second share arrives before anybody has signed in. It must not replace the first, which
  // holds a PDF and a photo.
  await shareWithOpenApp(page, { photo: 'roof.jpg' });
  await button(page, 'Start').tap();
  await field(page, 'Phone number').pressSequentially('07700900123');
  await button(page, 'Next').tap();
  await expect(field(page, 'Verification code')).toBeVisible();
  const [message] = await backEnd.sent('sms');
  await field(page, 'Verification code').fill(/\d{6}/.exec(message?.text ?? '')?.[0] ?? '');
  await button(page, 'Next').tap();

  await room(page, 'Riverside').tap();
  await button(page, 'Validate').tap();
  // One photo means that the later share, roof.jpg, is asked about first.
  await expect(button(page, 'Select')).toHaveCount(1);
  await button(page, 'Send').last().tap();
  await expect(page.locator('#conversation-title')).toHaveText('Riverside');
  // What was shared first still waits for its room.
  await button(page, 'Close').first().tap();
  await room(page, 'Riverside').tap();
  await button(page, 'Validate').tap();
  // The share with the PDF is confirmed in a dialog instead of on the screen for photos.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Send' }).tap();
  await expect(text(page, 'plan.pdf')).toBeVisible();
  await expect
    .poll(() => readFiles(backEnd), { timeout: 30_000 })
    .toEqual(['site roof.jpg', 'site plan.pdf', 'site wall.jpg']);
  // The question has been answered.
  await button(page, 'Close').first().tap();
  // A share that has been dealt with must not come up again at the next start, so no "Validate"
  // may appear.
  await page.reload();
  await waitForStart(page);
  await expect(button(page, 'Menu')).toBeVisible();
  await expect(button(page, 'Validate')).toHaveCount(0);
});

test('photos that somebody still looks at wait for the end of another share', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make(makeSiteAndYard);
  await signIn('ann');
  await shareWithOpenApp(page, { photo: 'first.jpg' });
  await room(page, 'Riverside').tap();
  await button(page, 'Validate').tap();
  // The first photo stays at this point, with a comment but unsent, until the end of the test.
  await page.getByPlaceholder('Add a comment…').fill('The left wall');

  await shareWithOpenApp(page, { photo: 'second.jpg' });
  await room(page, 'Yard').tap();
  await button(page, 'Validate').tap();
  await button(page, 'Send').last().tap();
  await expect(page.locator('#conversation-title')).toHaveText('Yard');
  await page.goBack();
  await expect(page.getByPlaceholder('Add a comment…')).toHaveValue('The left wall');

  // Whoever shares something by mistake is back there, too, and each share asks for a room of its own.
  await shareWithOpenApp(page, { photo: 'third.jpg' });
  await room(page, 'Riverside').tap();
  // The third share has a room ticked but not validated when the fourth comes in. The fourth gets
  // a choice of its own, with nothing ticked in view.
  await shareWithOpenApp(page, { photo: 'fourth.jpg' });
  await expect(page.getByRole('radio', { checked: true }).last()).not.toBeInViewport();
  // Closing the fourth uncovers the third with its tick. Closing the third as well uncovers the
  // first photo and its comment.
  await button(page, 'Close').last().tap();
  await expect(page.getByRole('radio', { checked: true })).toBeInViewport();
  await button(page, 'Close').last().tap();
  await button(page, 'Send').last().tap();
  await expect(text(page, 'The left wall')).toBeInViewport();
  // The photos that were closed, third.jpg and fourth.jpg, were never sent. The second comes
  // before the first because it was sent first.
  await expect.poll(() => readFiles(backEnd)).toEqual(['yard second.jpg', 'site first.jpg']);
  await page.goBack();
  await expect(button(page, 'Menu')).toBeInViewport();
});

test('rooms are looked for while an earlier share still waits for its own', async ({ make, page, signIn }) => {
  await make(makeSite);
  await signIn('ann');
  await openRoom(page);
  const search = page.getByRole('textbox', { name: 'Search' });
  // Both parts of a word lead to Riverside, whether from its start or its middle. The second round
  // expects an empty field although the first share's search says "River".
  for (const [name, sought] of Object.entries({ 'wall.jpg': 'River', 'door.jpg': 'side' })) {
    await shareWithOpenApp(page, { photo: name });
    await expect(search).toHaveValue('');
    await search.fill(sought);
    await expect(room(page, 'Riverside')).toBeInViewport();
  }
  await button(page, 'Close').tap();
  // With door.jpg closed, the choice for wall.jpg is back with the search that was typed there.
  await expect(search).toHaveValue('River');
});

test('whoever a notification leads away from what was shared is back there afterwards', async ({
  backEnd,
  make,
  page,
  signIn,
}) => {
  await make(makeSiteAndYard);
  await signIn('ann');
  await openRoom(page, 'yard');
  // A locator is resolved anew at each use, so this one follows along to whichever title is last
  // at that moment.
  const title = page.locator('#conversation-title').last();
  await shareWithOpenApp(page, { photo: 'wall.jpg' });
  await expect(room(page, 'Riverside')).toBeInViewport();
  await clickNotification(page, 'site');
  await expect(title).toHaveText('Riverside');
  // As on a phone. The browser's own "back" would leave a page that nobody has touched yet.
  await page.keyboard.press('Escape');
  await room(page, 'Riverside').tap();
  await button(page, 'Validate').tap();
  await page.getByPlaceholder('Add a comment…').fill('The left wall');
  for (const [roomId, name] of Object.entries({ site: 'Riverside', yard: 'Yard' })) {
    await clickNotification(page, roomId);
    await expect(title).toHaveText(name);
  }
  // Two notifications were followed, but a single "Close" leads back to the photo: the
  // conversations they open don't pile up on top of it.
  await button(page, 'Close').last().tap();
  await expect(page.getByPlaceholder('Add a comment…')).toHaveValue('The left wall');
  await button(page, 'Send').last().tap();
  await expect(text(page, 'The left wall')).toBeInViewport();
  await expect.poll(() => readFiles(backEnd)).toEqual(['site wall.jpg']);
  await page.goBack();
  await expect(button(page, 'Menu')).toBeInViewport();
});

test('whoever reads back in a conversation is still there once it gets words from another app', async ({
  finger,
  make,
  page,
  signIn,
}) => {
  await make(makeReadSite(40));
  await signIn('ann');
  await openRoom(page);
  await expect(message(page, 39)).toBeInViewport();
  await dragList(finger, 500);
  await expect(message(page, 39)).not.toBeInViewport();
  // Gives the distance of message 31 from the top of the window, or undefined when it isn't drawn.
  const findPlace = async () => (await message(page, 31).boundingBox())?.y;
  const place = await findPlace();
  await shareWithOpenApp(page, { text: 'Plan of the yard' });
  await room(page, 'Riverside').tap();
  await button(page, 'Validate').tap();
  await expect(field(page, 'Message')).toHaveValue('Plan of the yard');
  // This has to be checked along with the position: if the message were missing both times,
  // undefined would equal undefined and the comparison below would pass.
  await expect(message(page, 31)).toBeInViewport();
  expect(await findPlace()).toBe(place);
});
