/*
 * Checks transfers against a small server that the test starts itself, and the reports about the
 * back end when it goes and comes back. The path decides what the server does: '/refused' answers
 * with an error status, '/breaks' ends the connection midway, and '/taken' succeeds. Failures come
 * back as kind and status, which tell a refusal from a broken network.
 */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, test } from '../support/screenlessApp';

test('a file arrives whole on either side, or its transfer fails and tells why', async ({ page }) => {
  const received = new Map<string, number>();
  /** Takes and gives every file but one, and hangs up in the middle of another. */
  const server = createServer(async (request, response) => {
    // The page comes from another origin, so the browser asks with OPTIONS before it sends a PUT.
    // Without these headers it would block the transfers itself.
    response.setHeader('access-control-allow-origin', '*');
    response.setHeader('access-control-allow-methods', 'PUT');
    response.setHeader('access-control-allow-headers', '*');
    if (request.method === 'OPTIONS') return response.end();
    const path = request.url ?? '';
    if (request.method === 'GET') {
      // Ten bytes are announced but 'half' has only four, so the browser can tell that the file is
      // incomplete.
      response.writeHead(path === '/refused' ? 404 : 200, { 'content-length': 10 });
      return path === '/breaks' ? response.write('half', () => response.destroy()) : response.end('0123456789');
    }
    let size = 0;
    // A refused upload is still read to its end before the 403, so the sender gets to see the
    // status and not a connection that broke while it was sending.
    for await (const part of request) {
      size += part.length;
      if (path === '/breaks') return request.destroy();
    }
    received.set(path, size);
    response.writeHead(path === '/refused' ? 403 : 200).end();
  }).listen(0, '127.0.0.1');
  // Port 0 lets the system choose a free port, which is known only once the server listens.
  await once(server, 'listening');
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

  await page.goto('/');
  const upload = (path: string) =>
    page.evaluate(async (address) => {
      const { files } = window.platform;
      const file = `${files.documentsDirectory}video.mp4`;
      await files.copy(URL.createObjectURL(new Blob([new Uint8Array(20_000_000)])), file);
      const shares: number[] = [];
      const onProgress = (share: number) => shares.push(share);
      const outcome = await files.upload(file, address, { onProgress }).then(
        () => 'done',
        ({ kind, status }) => ({ kind, status }),
      );
      return { outcome, lastShare: shares.at(-1) };
    }, url + path);

  // The last share reported has to be 1, the whole file, and the server must have counted the same
  // 20,000,000 bytes.
  expect(await upload('/taken')).toEqual({ outcome: 'done', lastShare: 1 });
  expect(received.get('/taken')).toBe(20_000_000);
  expect(await upload('/refused')).toMatchObject({ outcome: { kind: 'refused', status: 403 } });
  expect(await upload('/breaks')).toMatchObject({ outcome: { kind: 'network' } });

  const download = (path: string) =>
    page.evaluate(async (address) => {
      const { files } = window.platform;
      const file = `${files.cachesDirectory}download.txt`;
      const failure = await files
        .download(address, file, { onProgress() {} })
        .catch(({ kind, status }) => ({ kind, status }));
      return { failure, exists: await files.exists(file) };
    }, url + path);
  // The failing downloads come first because all three use the same file: one left by a success
  // would make exists true for them.
  expect(await download('/breaks')).toMatchObject({ failure: { kind: 'network' }, exists: false });
  expect(await download('/refused')).toMatchObject({ failure: { kind: 'refused', status: 404 }, exists: false });
  expect(await download('/taken')).toEqual({ failure: undefined, exists: true });
  // Connections that the browser keeps open would otherwise hold up the server's closing.
  server.closeAllConnections();
  server.close();
});

test('the loss of the back end and its return are noticed within seconds', async ({ page, network }) => {
  await page.goto('/');
  await page.evaluate(async () => {
    const { flagClient, reachability } = window.platform;
    const reports: unknown[] = [];
    Object.assign(window, { reports });
    // The listener is set before the client is configured, so the first report can't be missed.
    reachability.onReport(({ isInternetReachable }) => reports.push(isInternetReachable));
    const settings = { mobileKey: '', debugMode: false, enableAutoEnvAttributes: false };
    await flagClient.configure(settings, { kind: 'multi', platform: { key: 'test' } }, 1);
  });
  const reports = () => page.evaluate(() => (window as unknown as { reports: unknown[] }).reports);
  await expect.poll(reports).toEqual([true]);
  network.cut();
  // The whole list is compared, so a report that is repeated or out of order fails the test as
  // well.
  await expect.poll(reports, { timeout: 5000 }).toEqual([true, false]);
  network.restore();
  await expect.poll(reports, { timeout: 5000 }).toEqual([true, false, true]);
});
