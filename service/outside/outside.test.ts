/*
 * Tests the outside world against a running service, started anew for each test. Notifications,
 * events and flags are put in either over HTTP or directly through service.outside, and come out
 * through streams, answers or the list of sent items. The stream tests depend on order: whether a
 * device listens before or after something is sent decides if it is delivered at once or has to
 * wait.
 */
import { signIn as signInAgain } from '../../testing/caller';
import { startService, type TestService } from '../identity/testing/startService';

let service: TestService;
beforeEach(async () => {
  service = await startService();
});
afterEach(() => service.close());

const post = (path: string, body: unknown) =>
  fetch(`${service.url}/outside/${path}`, { method: 'POST', body: JSON.stringify(body) });

/** Reads values off a stream as they are asked for. */
async function listen(path: string, headers: Record<string, string> = {}) {
  const response = await fetch(`${service.url}/outside/${path}`, { headers });
  const reader = response.body?.pipeThrough(new TextDecoderStream()).getReader();
  let text = '';
  return {
    status: response.status,
    headers: response.headers,
    // Text arrives in pieces that need not end where a line does, so a value is parsed only once
    // its newline has come, and the remainder stays for the next call. From {"a":1}, a newline and
    // {"b" it returns the first object and keeps {"b" until more arrives. Blank lines before a
    // value are skipped. While nothing comes, the call waits.
    async next(): Promise<Record<string, unknown>> {
      for (;;) {
        const [line = '', ...rest] = text.trimStart().split('\n');
        if (rest.length > 0) {
          text = rest.join('\n');
          return JSON.parse(line);
        }
        const part = await reader?.read();
        if (!part || part.done) throw new Error('The stream has ended.');
        text += part.value;
      }
    },
    close: () => reader?.cancel(),
  };
}

describe('notifications', () => {
  const signIn = async (email: string) => {
    const { userId } = service.identity.createAccount({ email, password: 'secret1' });
    const response = await fetch(`${service.url}/identitytoolkit.googleapis.com/v1/accounts:signInWithPassword`, {
      method: 'POST',
      body: JSON.stringify({ email, password: 'secret1' }),
    });
    return { userId, headers: { authorization: `Bearer ${(await response.json()).idToken}` } };
  };
  // The key is roomId here, while delivery groups by room_id, so by default several notifications
  // are not reduced to the latest one. A test that wants this passes room_id itself.
  const notify = (userId: string, title: string, data: Record<string, string> = { roomId: 'r1' }) =>
    service.outside.send({ kind: 'notification', userId, title, text: 'Hello', data });

  test('wait for their own user, come once and in order, and then at once', async () => {
    const ana = await signIn('ana@example.com');
    const bo = await signIn('bo@example.com');
    for (const title of ['first', 'second']) notify(ana.userId, title);
    notify(bo.userId, 'for Bo');

    const device = await listen('push', ana.headers);
    expect(await device.next()).toEqual({
      id: expect.any(String),
      title: 'first',
      text: 'Hello',
      data: { roomId: 'r1' },
    });
    expect(await device.next()).toMatchObject({ title: 'second' });
    // The first two are marked as sent by now, so nothing waits for this second device and the
    // third is the first it gets.
    const other = await listen('push', ana.headers);
    notify(ana.userId, 'third');
    expect(await device.next()).toMatchObject({ title: 'third' });
    expect(await other.next()).toMatchObject({ title: 'third' });
  });

  test('of a night are the latest of each conversation that was not read meanwhile', async () => {
    const ana = await signIn('ana@example.com');
    // Nine are sent, going through the rooms three times. Withdrawing the yard leaves six, and of
    // these only the seventh and the ninth sent, the latest of roof and cellar, are handed over.
    for (const title of ['one', 'two', 'three']) {
      for (const room_id of ['roof', 'yard', 'cellar']) notify(ana.userId, `${title} in the ${room_id}`, { room_id });
    }
    service.outside.withdrawNotifications(ana.userId, 'yard');
    const device = await listen('push', ana.headers);
    expect(await device.next()).toMatchObject({ title: 'three in the roof' });
    expect(await device.next()).toMatchObject({ title: 'three in the cellar' });
  });

  test('sent to a device that had lost its connection are there when it comes back', async () => {
    const ana = await signIn('ana@example.com');
    const device = await listen('push', ana.headers);
    // A device listens at this commit, so the notification is marked as sent. Only the header with
    // the missed time, here one minute, brings it back.
    notify(ana.userId, 'lost');
    await device.close();
    const again = await listen('push', { ...ana.headers, 'x-missed-milliseconds': '60000' });
    expect(await again.next()).toMatchObject({ title: 'lost' });
    // Without the header, what was sent before is not repeated, so the new one comes first.
    const other = await listen('push', ana.headers);
    notify(ana.userId, 'new');
    expect(await other.next()).toMatchObject({ title: 'new' });
  });

  test('of a transaction that failed were never sent', async () => {
    const ana = await signIn('ana@example.com');
    const device = await listen('push', ana.headers);
    // The throw takes back the notification and its record alike, and the user is no longer due to
    // be told. That leaves one item in the list.
    const attempt = () =>
      service.database.transaction(() => {
        notify(ana.userId, 'undone');
        throw new Error('no');
      });
    expect(attempt).toThrow('no');
    notify(ana.userId, 'done');
    expect(await device.next()).toMatchObject({ title: 'done' });
    expect(service.outside.list('notification')).toHaveLength(1);
  });

  test('wait for a device that is still signed in', async () => {
    const ana = await signIn('ana@example.com');
    const device = await listen('push', ana.headers);
    // Signs the user out while the stream is open. At the next commit the stream fails its check
    // before anything is taken for it, so the notification stays unsent and waits for the next
    // sign-in.
    service.database.exec('DELETE FROM identity_refresh_tokens');
    notify(ana.userId, 'private');
    await expect(device.next()).rejects.toThrow('ended');
    const { authorization } = await signInAgain(service.url, service.identity.createCustomToken(ana.userId));
    expect(await (await listen('push', { authorization })).next()).toMatchObject({ title: 'private' });
  });

  test('are for signed-in people', async () => {
    expect((await listen('push')).status).toBe(401);
    expect((await listen('push', { authorization: 'Bearer forged' })).status).toBe(401);
  });
});

test('events are kept, within bounds', async () => {
  const events = [
    { service: 'analytics', name: 'Page Viewed', details: { page: 'Inbox' } },
    { service: 'monitoring', name: 'Page Failed', details: null },
  ];
  expect((await post('events', events)).status).toBe(204);
  // The list has the newest first, hence the reversal. The match leaves aside the kind, id and
  // time that each item also carries.
  expect(service.outside.list('event')).toMatchObject(events.reverse());
  // With the two from above, 602 are added, and each addition trims the kind to 500, so those
  // named 100 to 599 remain.
  for (let count = 0; count < 600; count++) {
    service.outside.send({ kind: 'event', service: 'analytics', name: `${count}`, details: null });
  }
  // The limit has to be given, as the list otherwise stops at 50.
  const kept = service.outside.list('event', 1000);
  expect(kept).toHaveLength(500);
  expect(kept[0]).toMatchObject({ name: '599' });
});

// The huge event has 70,000 characters where a body may have 65,536 bytes, so its size is refused
// rather than its form. The flags request fails because it has no context.
test.each([
  ['an unknown operation', 'elsewhere', {}, 404],
  ['an event for an unknown service', 'events', [{ service: 'elsewhere', name: 'a' }], 400],
  ['an event without a name', 'events', [{ service: 'analytics', details: {} }], 400],
  ['a huge event', 'events', [{ service: 'analytics', name: 'a', details: 'a'.repeat(70_000) }], 413],
  ['flags for nobody', 'flags', {}, 400],
])('%s is refused', async (_, path, body, status) => {
  expect((await post(path, body)).status).toBe(status);
});

test('a changed flag is announced, and read from then on', async () => {
  const changes = await listen('flags/changes');
  // Without it, proxies keep what is announced.
  expect(changes.headers.get('x-accel-buffering')).toBe('no');
  const read = async () => (await (await post('flags', { context: { kind: 'multi' } })).json()).flags;
  expect(await read()).toMatchObject({ SHOW_OUTDATED_VERSION_BANNER: false, ENTER_ROOM_NAME_VARIANT: 'name-with-tip' });
  service.outside.setFlag('SHOW_OUTDATED_VERSION_BANNER', true);
  // An exact comparison: the announcement holds the name and no value, which is why the flags are
  // read again afterwards.
  expect(await changes.next()).toEqual({ name: 'SHOW_OUTDATED_VERSION_BANNER' });
  expect(await read()).toMatchObject({ SHOW_OUTDATED_VERSION_BANNER: true });
  expect(() => service.outside.setFlag('SHOW_OUTDATED_VERSION_BANNER', 'yes')).toThrow('InvalidFlagValue');
  // Every plain object inherits toString, so this shows that only the defaults' own names count as
  // flags.
  expect(() => service.outside.setFlag('toString', 'yes')).toThrow('Flag not found');
});
