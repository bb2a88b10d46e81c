/*
 * Checks what a page keeps on the device: stored values, files with addresses of their own, photos
 * made smaller, and the build of the app itself. Each test loads the page, works through
 * window.platform inside the browser and brings plain values back to compare. A reload between
 * writing and reading empties the page's memory, so what is found afterwards was really kept.
 * Where the network is cut or falls silent, the test first waits until the device has what it
 * needs.
 */
import { buildPage } from '../support/buildPage';
import { waitUntilKept } from '../support/page';
import { expect, test } from '../support/screenlessApp';

/** A red picture of 2 × 1 pixels. */
const picture = 'iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAIAAAB7QOjdAAAAD0lEQVR4nGP4z8DA8B8ABQAB/1wqxZcAAAAASUVORK5CYII=';

test('what the app keeps outlives a reload, and files are shown from their first moment on', async ({ page }) => {
  await page.goto('/');
  // Decoding fails for an address that gives no picture, so a missing file breaks the test instead
  // of yielding a size of zero.
  const show = (path: string) =>
    page.evaluate(async (address) => {
      const image = Object.assign(new Image(), { src: address });
      await image.decode();
      return [image.naturalWidth, image.naturalHeight];
    }, path);

  const path = await page.evaluate(async (base64) => {
    const { files, storage } = window.platform;
    // The accent and the space have to be encoded in an address, so this name shows that a path
    // can be used as it was written.
    const written = `${files.documentsDirectory}Étage 2.png`;
    // atob gives one character for each byte, and its character code is that byte's value.
    await files.writeBytes(
      written,
      Uint8Array.from(atob(base64), (character) => character.charCodeAt(0)),
    );
    await storage.setItem('draft', { path: written, days: [1, 2] });
    return written;
  }, picture);
  expect(await show(path)).toEqual([2, 1]);

  await page.reload();
  expect(await page.evaluate(() => window.platform.storage.getItem('draft'))).toEqual({ path, days: [1, 2] });
  expect(await show(path)).toEqual([2, 1]);
  // The same text as at the start means that no byte was changed on the way in or out.
  expect(await page.evaluate((address) => window.platform.files.readBase64(address), path)).toBe(picture);
});

test('what is written in the last moment of a page is kept', async ({ page }) => {
  await page.goto('/');
  // Without care for it, about one in ten is lost.
  for (let round = 0; round < 20; round += 1) {
    // The wait starts before the page is told to reload, or the load event might already be over.
    const reloaded = page.waitForEvent('load');
    // The promise is not returned, so evaluate can answer before the reload takes its page away.
    await page.evaluate((round) => {
      // Opened by now, as in an app that is in use.
      void window.platform.storage.getItem('last').then(() => {
        // The reload follows at once, without waiting for the write, which is therefore still
        // under way when the page ends.
        void window.platform.storage.setItem('last', round);
        location.reload();
      });
    }, round);
    await reloaded;
    // Each round writes its own number, so a lost write shows as the number of the round before.
    expect(await page.evaluate(() => window.platform.storage.getItem('last'))).toBe(round);
  }
});

test('files are written on a silent network too, where the browser looks in vain for a newer worker', async ({
  network,
  page,
}) => {
  await page.goto('/');
  const write = () =>
    page.evaluate(async () => {
      const { files } = window.platform;
      await files.writeText(`${files.documentsDirectory}signature.txt`, 'Ann');
      return 'written';
    });
  // The first write happens with a working network, so what follows tests the silence and not the
  // first start.
  await write();
  await waitUntilKept(page);
  network.fallSilent();
  await page.goto('/');
  // The browser begins to look a moment after the page has come.
  await page.waitForTimeout(2000);
  await page.reload();
  // A write that hangs loses the race after five seconds, and the result is then undefined instead
  // of 'written'.
  expect(await Promise.race([write(), page.waitForTimeout(5000)])).toBe('written');
});

test('a file answers ranges, and nothing that it holds runs as part of the app', async ({ page }) => {
  await page.goto('/');
  // The file holds ten letters, 'a' at offset 0 to 'j' at offset 9, which the expected ranges
  // below count on.
  const ask = (range: string) =>
    page.evaluate(async (value) => {
      const path = `${window.platform.files.cachesDirectory}letters.txt`;
      await window.platform.files.writeText(path, 'abcdefghij');
      const answer = await fetch(path, { headers: { range: value } });
      return [answer.status, answer.headers.get('content-range'), await answer.text()];
    }, range);
  // Both ends of a range are included, so 2-4 gives the three letters c, d and e out of 10.
  expect(await ask('bytes=2-4')).toEqual([206, 'bytes 2-4/10', 'cde']);
  expect(await ask('bytes=7-')).toEqual([206, 'bytes 7-9/10', 'hij']);
  // Without a start, the number counts from the end: the last two of ten letters are those at 8
  // and 9.
  expect(await ask('bytes=-2')).toEqual([206, 'bytes 8-9/10', 'ij']);
  // Offset 10 is one past the last letter, so nothing can be given, and the header names only the
  // size.
  expect(await ask('bytes=10-')).toEqual([416, 'bytes */10', '']);

  const drawing = await page.evaluate(async () => {
    const path = `${window.platform.files.cachesDirectory}drawing.svg`;
    // If this ran, the root element would get the id that is looked for below. The drawing is
    // opened as a page, because browsers run no scripts in an SVG shown as an image.
    const script = '<script>document.documentElement.id = "ran"</script>';
    await window.platform.files.writeText(path, `<svg xmlns="http://www.w3.org/2000/svg">${script}</svg>`);
    return path;
  });
  await page.goto(drawing);
  // Waiting for the drawing comes first, since an empty page would also have no element with the
  // id "ran".
  await expect(page.locator('svg')).toBeAttached();
  await expect(page.locator('#ran')).not.toBeAttached();
});

test('files are listed, moved and deleted', async ({ page }) => {
  await page.goto('/');
  const outcome = await page.evaluate(async () => {
    const { files } = window.platform;
    const folder = `${files.documentsDirectory}plans/`;
    await files.writeText(`${folder}a.txt`, 'old');
    await files.writeText(`${folder}b.txt`, 'new');
    await files.writeText(`${folder}deep/c.txt`, 'c');
    // The target exists already and has to be replaced. Both texts are three bytes long, so the
    // size can't tell them apart and the content is read as well.
    await files.move(`${folder}b.txt`, `${folder}a.txt`);
    // The list goes one level deep: the inner folder appears with a slash at its end, and c.txt
    // doesn't appear.
    const left = await files.list(folder);
    const { size } = await files.stat(`${folder}a.txt`);
    const moved = await files.readBase64(`${folder}a.txt`).then(atob);
    const missing = await files.delete(`${folder}b.txt`).catch((error: Error) => error.message);
    await files.delete(folder);
    return { left, size, moved, missing, exists: await files.exists(folder) };
  });
  expect(outcome).toEqual({
    left: ['/device-files/documents/plans/a.txt', '/device-files/documents/plans/deep/'],
    size: 3,
    moved: 'new',
    missing: 'File does not exist: /device-files/documents/plans/b.txt',
    exists: false,
  });
});

test('a large photo becomes a small upright one', { tag: '@alone' }, async ({ page }) => {
  await page.goto('/');
  const outcome = await page.evaluate(async () => {
    const { files, images } = window.platform;
    const canvas = new OffscreenCanvas(4000, 3000);
    const brush = canvas.getContext('2d') as OffscreenCanvasRenderingContext2D;
    // Only the right half is painted white; the left has no colour and turns black in a JPEG.
    // Turned to the right, the left half becomes the top, so the upright photo is dark above and
    // bright below.
    brush.fillStyle = 'white';
    brush.fillRect(2000, 0, 2000, 3000);
    const jpeg = new Uint8Array(await (await canvas.convertToBlob({ type: 'image/jpeg' })).arrayBuffer());
    // A phone held upright stores the picture lying, and says so: "orientation 6", turn it to the right.
    const orientation = [0xff, 0xe1, 0, 34, 69, 120, 105, 102, 0, 0, 77, 77, 0, 42, 0, 0, 0, 8, 0, 1, 1, 18, 0, 3];
    const exif = new Uint8Array([...orientation, 0, 0, 0, 1, 0, 6, 0, 0, 0, 0, 0, 0]);
    // A JPEG begins with a marker of two bytes, and the note about the orientation goes directly
    // behind it.
    const photo = new Blob([jpeg.slice(0, 2), exif, jpeg.slice(2)]);
    const path = `${files.documentsDirectory}photo.jpg`;
    await files.copy(URL.createObjectURL(photo), path);

    let longestPause = 0;
    let last = performance.now();
    // The timer can't tick while the page's thread is busy, so the longest gap between two ticks
    // tells how long the page was blocked.
    const timer = setInterval(() => {
      longestPause = Math.max(longestPause, performance.now() - last);
      last = performance.now();
    }, 5);
    // The upright photo measures 3000 × 4000, and its longer side decides: 1600 / 4000 = 0.4,
    // which gives 1200 × 1600.
    const small = await images.resizeToJpeg(path, { width: 1600, height: 1600 }, 70);
    clearInterval(timer);

    const copy = await (await fetch(small)).blob();
    // Two bytes of start marker, two of segment marker and two of length come before this name, so
    // finding it at 6 shows that the small copy has such notes too.
    const notes = await copy.slice(6, 10).text();
    const bitmap = await createImageBitmap(copy);
    const context = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d');
    context?.drawImage(bitmap, 0, 0);
    // One point lies near the top and one near the bottom of the 1600 rows. A photo turned twice,
    // or not at all, would not be dark at the first and bright at the second.
    const isBright = [10, 1500].map((y) => Number(context?.getImageData(600, y, 1, 1).data[0]) > 127);
    return { original: await images.measure(path), small: await images.measure(small), notes, isBright, longestPause };
  });
  expect(outcome).toMatchObject({
    original: { width: 3000, height: 4000 },
    small: { width: 1200, height: 1600 },
    notes: 'Exif',
    isBright: [false, true],
  });
  expect(outcome.longestPause).toBeLessThan(100);
});

test('the app starts without network, and shows a new build as soon as there is one', async ({
  page,
  appFolder,
  network,
}) => {
  /** The title of the build that the device would start now. */
  const keptBuild = () =>
    page.evaluate(async () => {
      // The newest cache is the one whose name sorts last, so this relies on names that sort by
      // age.
      const [newest] = (await caches.keys()).sort().reverse();
      const cache = newest && (await caches.open(newest));
      const read = async (path = '') => (cache && (await (await cache.match(path))?.text())) || '';
      // The kept start page names its script, and the title is then searched for in the kept copy
      // of that script. With no cache at all the result is undefined, and the poll goes on.
      const script = /\/_expo[^"]+/.exec(await read('/'))?.[0];
      return /\w+ build/.exec(await read(script))?.[0];
    });

  await page.goto('/');
  await expect(page.getByText('First build')).toBeVisible();
  // A visible page may still have come from the network, so the test waits for the kept copy
  // before cutting it.
  await expect.poll(keptBuild).toBe('First build');
  network.cut();
  await page.reload();
  await expect(page.getByText('First build')).toBeVisible();

  network.restore();
  await buildPage(appFolder, 'Second build');
  await page.reload();
  // One reload has to be enough to show the new build, although the first one is still kept.
  await expect(page.getByText('Second build')).toBeVisible();
  await expect.poll(keptBuild).toBe('Second build');
  network.cut();
  await page.reload();
  await expect(page.getByText('Second build')).toBeVisible();
});
