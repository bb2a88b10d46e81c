/*
 * Tests the HTTP server over real connections, with a small web app in a temporary folder and an
 * area that fails on demand. One server is shared by nearly all tests, so each must leave it able
 * to answer the next; the test of closing starts its own. The cases cover which file and headers a
 * path gets, paths that try to leave the app's folder, compression, other origins, closing, and
 * what callers and the log learn of an error.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { request as httpRequest } from 'node:http';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createAppFiles } from './appFiles';
import { reachable } from './reachable';
import { type HttpServer, startHttpServer } from './server';
import type { Area } from './types';

const folder = mkdtempSync(join(tmpdir(), 'app-'));
const bundle = 'const message = "Hello";\n'.repeat(1000);
/**
 * Fails with the code that the query names, or with null if it names none. The message holds a
 * number that must not reach the caller.
 */
const broken: Area = {
  path: '/broken',
  async handle({ url }) {
    throw Object.assign(new Error('The key is 1234'), { code: url.searchParams.get('code') });
  },
};
let server: HttpServer;

beforeAll(async () => {
  mkdirSync(join(folder, 'app', 'static'), { recursive: true });
  // Lies beside the app's folder, one step up from what may be served.
  writeFileSync(join(folder, 'secret.txt'), 'secret');
  writeFileSync(join(folder, 'app', 'index.html'), '<title>Zelfor</title>');
  writeFileSync(join(folder, 'app', 'worker.js'), 'self.skipWaiting()');
  // The 32 hexadecimal digits make this a hashed name, for which at least 20 are needed. The other
  // files have none and must be asked for anew.
  writeFileSync(join(folder, 'app', 'static', 'index-6c3ff300d21de6b0d156e3db33ae1d69.js'), bundle);
  writeFileSync(join(folder, 'app', 'static', 'picture.png'), 'png');
  server = await startHttpServer({ host: '127.0.0.1', port: 0 }, () => ({
    areas: [reachable, broken, createAppFiles(join(folder, 'app'))],
  }));
});
afterAll(async () => {
  await server.close();
  rmSync(folder, { recursive: true });
});

/** Sends the path as it is written, where `fetch` would tidy it up first. */
const getRaw = (path: string) =>
  new Promise<{ status?: number; text: string }>((resolve, reject) => {
    const { hostname, port } = new URL(server.url);
    httpRequest({ hostname, port, path }, (answer) => {
      let text = '';
      answer.on('data', (part) => {
        text += part;
      });
      answer.on('end', () => resolve({ status: answer.statusCode, text }));
    })
      .on('error', reject)
      .end();
  });

// The invitation has no extension, so it gets index.html as one of the app's own links. The
// missing script has one and gets 404: a page in its place would be run as a script.
test.each([
  ['/', 200, 'text/html; charset=utf-8', 'no-cache'],
  ['/invites/pool/KEY?from=mail', 200, 'text/html; charset=utf-8', 'no-cache'],
  ['/worker.js', 200, 'text/javascript; charset=utf-8', 'no-cache'],
  ['/static/picture.png', 200, 'image/png', 'no-cache'],
  [
    '/static/index-6c3ff300d21de6b0d156e3db33ae1d69.js',
    200,
    'text/javascript; charset=utf-8',
    'public, max-age=31536000, immutable',
  ],
  ['/static/gone.js', 404, 'application/json; charset=utf-8', 'no-store'],
])('%s answers %i', async (path, status, contentType, cacheControl) => {
  const answer = await fetch(server.url + path);
  expect([answer.status, answer.headers.get('content-type'), answer.headers.get('cache-control')]).toEqual([
    status,
    contentType,
    cacheControl,
  ]);
  // Reads the body to its end, so that the connection is free again.
  await answer.text();
});

// "/..%2Fsecret.txt" becomes "/../secret.txt" only when the server decodes it, and then points out
// of the app's folder. "/%" and "/%ff.txt" can't be decoded at all. Either refusal will do, as
// long as the file's content stays out of the answer.
test.each([
  '/../secret.txt',
  '/..%2Fsecret.txt',
  '/static/%2e%2e/%2e%2e/secret.txt',
  '/..%5Csecret.txt',
  '//secret.txt',
  '/%00.txt',
  '/%',
  '/%ff.txt',
])('%s shows nothing beside the app', async (path) => {
  const { status, text } = await getRaw(path);
  expect([400, 404]).toContain(status);
  expect(text).not.toContain('secret');
});

test('a bundle travels compressed and only once, until it changes', async () => {
  const file = join(folder, 'app', 'static', 'bundle.js');
  const get = (headers: Record<string, string>) => fetch(`${server.url}/static/bundle.js`, { headers });
  writeFileSync(file, bundle);
  for (const encoding of ['br', 'gzip']) {
    const answer = await get({ 'accept-encoding': encoding });
    expect(answer.headers.get('content-encoding')).toBe(encoding);
    // The bundle has 25 characters a thousand times over, so fewer than 2,500 bytes may travel.
    expect(Number(answer.headers.get('content-length'))).toBeLessThan(bundle.length / 10);
    // `fetch` has unpacked the body by now, while the header still gives the compressed length.
    expect(await answer.text()).toBe(bundle);
    // The tag ends with the encoding, so each encoding has to be asked about with its own.
    const known = { 'accept-encoding': encoding, 'if-none-match': answer.headers.get('etag') ?? '' };
    expect((await get(known)).status).toBe(304);
  }
  // The compressed body is kept by path and encoding, and used again only while the tag made from
  // the file's stats is the same.
  writeFileSync(file, `${bundle}// changed`);
  expect(await (await get({ 'accept-encoding': 'br' })).text()).toContain('changed');
});

// The third origin merely begins like a local name, and "null" is no address. Both are answered,
// but without the header that would let their pages read the answer.
test.each([
  ['http://localhost:8081', 'http://localhost:8081'],
  ['http://127.0.0.1:19006', 'http://127.0.0.1:19006'],
  ['https://localhost.example.com', null],
  ['null', null],
])('a page from %s may read %s', async (origin, allowed) => {
  const headers = {
    origin,
    'access-control-request-method': 'POST',
    'access-control-request-headers': 'authorization',
  };
  // The area at this path would throw, so 204 also shows that the question is answered before any
  // area is reached.
  const question = await fetch(`${server.url}/broken`, { method: 'OPTIONS', headers });
  expect([question.status, question.headers.get('access-control-allow-origin')]).toEqual([204, allowed]);
  expect(question.headers.get('access-control-allow-headers')).toBe('authorization');
  const answer = await fetch(`${server.url}/reachable`, { headers: { origin } });
  expect([answer.status, answer.headers.get('access-control-allow-origin')]).toEqual([204, allowed]);
});

// One area sends a first piece and never ends, the other ends after 100 ms. Closing has to cut the
// first and wait for the second.
test('closing lets a request end and cuts what would never end', async () => {
  const endless: Area = { path: '/endless', handle: async ({ response }) => void response.writeHead(200).write('…') };
  const slow: Area = {
    path: '/slow',
    async handle({ response }) {
      await new Promise((resolve) => setTimeout(resolve, 100));
      response.end('done');
    },
  };
  const closing = await startHttpServer({ host: '127.0.0.1', port: 0 }, () => ({ areas: [endless, slow] }));
  // `fetch` resolves with the headers, so the stream is open here while its text is still pending.
  const stream = (await fetch(`${closing.url}/endless`)).text();
  const request = fetch(`${closing.url}/slow`);
  // Nobody has awaited the slow request; this round trip gives it time to arrive before the server
  // closes.
  await fetch(`${closing.url}/elsewhere`);
  // Awaited together, because the stream may break while the server is still closing, and its
  // rejection needs a handler by then.
  await Promise.all([closing.close(), expect(stream).rejects.toThrow()]);
  expect(await (await request).text()).toBe('done');
});

// Full disks give 507 and other troubles of the machine 503, also with a longer code such as
// SQLITE_IOERR_WRITE. A broken constraint is neither and gives 500, which phones take for final.
test.each([
  ['ENOSPC', 507],
  ['SQLITE_FULL', 507],
  ['SQLITE_IOERR_WRITE', 503],
  ['SQLITE_CONSTRAINT', 500],
])('after %s, which answers %i, phones know whether to ask again', async (code, status) => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  expect((await fetch(`${server.url}/broken?code=${code}`)).status).toBe(status);
  log.mockRestore();
});

// The number 1234 stands both in the error's message and in the query, so neither may show in the
// answer. The log may name the beginning of the path, but not the file or the query.
test('an error says nothing of its cause, and the next request is answered', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  const answer = await fetch(`${server.url}/broken/rooms/secret.pdf?token=1234`);
  expect([answer.status, await answer.text()]).toEqual([500, expect.not.stringContaining('1234')]);
  expect(JSON.stringify(log.mock.calls)).toContain('/broken/rooms');
  expect(JSON.stringify(log.mock.calls)).not.toMatch(/token|secret/);
  log.mockRestore();

  // `fetch` can't send anything malformed, so a bare socket does. The server must answer it and go
  // on serving others.
  const socket = connect(Number(new URL(server.url).port), '127.0.0.1');
  const reply = new Promise((resolve) => socket.on('data', (data) => resolve(data.toString())));
  socket.write('this is no request\r\n\r\n');
  expect(await reply).toMatch(/^HTTP\/1.1 400/);
  expect((await fetch(`${server.url}/reachable`)).status).toBe(204);
});
