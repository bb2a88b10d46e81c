/*
 * Tests the console page: what it shows, under which host names it answers, which forms may change
 * something, and that it stays closed behind a proxy. Most tests get a fresh service each and go
 * through visit, which sends the headers exactly as given. The last one starts the whole service,
 * since it needs a real proxy in front of it.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { request as send } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { startNetwork } from '../../testing/network';
import { typedDocuments } from '../documents/typedDocuments';
import { startService, type TestService } from '../identity/testing/startService';
import { createMakers } from '../makers';
import { startService as startWholeService } from '../service';

let service: TestService;
// A new service for each test, so messages and flags from one don't show up in the next.
beforeEach(async () => {
  service = await startService();
});
afterEach(() => service.close());

/** As a browser would say it; `fetch` doesn't let a caller name another host. */
const visit = (headers: Record<string, string>, path = '/console', body?: string) =>
  new Promise<{ status?: number; text: string }>((resolve, reject) => {
    const request = send(
      `${service.url}${path}`,
      { method: body === undefined ? 'GET' : 'POST', headers },
      (response) => {
        let text = '';
        // With the encoding set, a character split between two chunks still arrives whole.
        response.setEncoding('utf8').on('data', (part) => {
          text += part;
        });
        response.on('end', () => resolve({ status: response.statusCode, text }));
      },
    );
    // Without a body, end sends just the headers. A failed connection rejects the promise, so a
    // test fails instead of hanging.
    request.on('error', reject).end(body);
  });

test('shows what was sent, and none of it as markup', async () => {
  const text = '<img src=x onerror="alert(1)">';
  const link = 'javascript:alert(1)';
  // The same markup goes into nearly every field of each kind of message, so a single field shown
  // unescaped would fail the test.
  service.outside.send({ kind: 'sms', to: '+33612345678', text: '123456 is your code' });
  service.outside.send({ kind: 'mail', to: text, subject: text, text, link });
  service.outside.send({ kind: 'notification', userId: text, title: text, text, data: { text } });
  service.outside.send({ kind: 'event', service: text, name: text, details: { text } });
  service.outside.setFlag('ENTER_ROOM_NAME_VARIANT', text);
  const page = await visit({});
  expect(page.text).toContain('123456');
  // 60 is the character code of the less-than sign, so the text is still shown, but as text.
  expect(page.text).toContain('&#60;img src=x');
  expect(page.text).not.toContain('<img');
  // The link may not appear anywhere in the page, not even as plain text.
  expect(page.text).not.toContain(link);
});

test('is read under this machine’s own names only', async () => {
  expect((await visit({ host: 'localhost:4400' })).status).toBe(200);
  // Two of these contain 'localhost' without being it: one begins with it, the other has it before
  // an @. A check for a part of the name would let them in.
  for (const host of ['example.com', 'localhost.example.com', 'localhost@example.com', '192.168.1.5:4400']) {
    expect((await visit({ host })).status).toBe(403);
  }
});

test('changes things for its own forms only', async () => {
  // An undefined origin leaves the header out altogether, as Node refuses a header whose value is
  // undefined.
  const change = (origin?: string, value = 'true') =>
    visit(
      { host: 'localhost:4400', ...(origin === undefined ? {} : { origin }) },
      '/console/flags',
      new URLSearchParams({ name: 'SHOW_OUTDATED_VERSION_BANNER', value }).toString(),
    );
  // The first origin differs from the host in its port alone, and that is enough to be refused.
  for (const origin of ['http://localhost:3000', 'https://example.com', 'null', undefined]) {
    expect((await change(origin)).status).toBe(403);
  }
  // The value is refused both as a quoted string and as a bare word; 'true' is accepted further
  // down.
  expect((await change('http://localhost:4400', '"yes"')).status).toBe(400);
  expect((await change('http://localhost:4400', 'yes')).status).toBe(400);
  // Shows that none of the refused requests changed the flag on the way.
  expect(service.outside.flags().SHOW_OUTDATED_VERSION_BANNER).toBe(false);
  expect((await change('http://localhost:4400')).status).toBe(303);
  expect(service.outside.flags().SHOW_OUTDATED_VERSION_BANNER).toBe(true);
});

test('puts mistyped names right, and lets no two workspaces have the same', async () => {
  const documents = typedDocuments(service.documents);
  const { collection } = documents;
  const { makePool, makeUser } = createMakers(documents, { startAt: new Date() });
  // The name serves as the id too, so a pool can still be found by its old name after it is
  // renamed.
  for (const name of ['brok', 'taken']) makePool({ id: name, name });
  makeUser({ id: 'ann', firstName: 'An', pools: { brok: 'owner' } });
  service.identity.createAccount({ userId: 'ann', phoneNumber: '+447700900112' });
  const rename = async (what: string, form: Record<string, string>) => {
    const headers = { host: 'localhost:4400', origin: 'http://localhost:4400' };
    return (await visit(headers, `/console/names/${what}`, new URLSearchParams(form).toString())).status;
  };
  const name = { firstName: 'Ann', lastName: 'Brook' };
  // The number is typed with spaces but the account has it without, and it is found all the same.
  // The next one differs in its last digit and finds nobody.
  expect(await rename('person', { address: '+44 7700 900112', ...name })).toBe(303);
  expect(await rename('person', { address: '+44 7700 900113', ...name })).toBe(404);
  // The username has to follow the two names.
  expect(collection('users').get('ann')?.fields).toMatchObject({ ...name, username: 'Ann Brook' });
  // The refused change leaves the name 'brok' in place, which the next line relies on.
  expect(await rename('workspace', { name: 'brok', newName: 'taken' })).toBe(409);
  expect(await rename('workspace', { name: 'brok', newName: 'brook' })).toBe(303);
  expect(collection('pools').get('brok')?.fields.name).toBe('brook');
});

test('stays closed behind a proxy on this machine, as does the page that believes any address', async () => {
  const dataFolder = mkdtempSync(join(tmpdir(), 'console-'));
  const whole = await startWholeService({ host: '127.0.0.1', port: 0, dataFolder });
  const proxy = await startNetwork(whole.url);
  for (const path of ['/console', '/openid/authorize?provider=oidc.acme']) {
    // Redirects aren't followed, so that the 307 itself and where it leads can be checked.
    const answer = await fetch(proxy.url + path, { redirect: 'manual' });
    expect([answer.status, await answer.text()]).toEqual([307, '']);
    expect(answer.headers.get('location')).toMatch(/^http:\/\/127\.0\.0\.1:/);
    // The redirect stays on this machine but must not lead to the service's direct address.
    expect(answer.headers.get('location')).not.toContain(whole.url);
  }
  // The same console does open when asked for at its own address, without the proxy.
  expect(await (await fetch(String(whole.consoleUrl))).text()).toContain('Zelfor console');
  await proxy.stop();
  await whole.close();
  rmSync(dataFolder, { recursive: true });
});
