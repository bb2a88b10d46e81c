/*
 * Takes the file functions through one run against an HTTP server inside the test: a text is
 * written, described, uploaded, sent in a form and moved. The results go to the console to be read
 * there. A failed upload is logged and the run goes on, while a rejection in another step ends it.
 */
import 'fake-indexeddb/auto';
import { createServer } from 'node:http';
test('x', async () => {
  const { files } = require('.') as typeof import('.');
  const got: string[] = [];
  const server = createServer(async (request, response) => {
    response.setHeader('access-control-allow-origin', '*');
    response.setHeader('access-control-allow-methods', 'PUT');
    response.setHeader('access-control-allow-headers', '*, content-type');
    const parts = []; for await (const part of request) parts.push(part);
    got.push(`${request.method} ${request.headers['content-type']} ${Buffer.concat(parts).toString().slice(0, 300)}`);
    response.end('hello');
  }).listen(0);
  // Port 0 lets the system choose a free one, so it is read from the server.
  const url = `http://127.0.0.1:${(server.address() as any).port}`;
  const path = `${files.documentsDirectory}a b.txt`;
  await files.writeText(path, 'Hällo');
  console.log(await files.stat(path), await files.readBase64(path), await files.list(files.documentsDirectory));
  await files.upload(path, `${url}/up`, { onProgress: (s) => console.log(s) }).catch((e) => console.log('failed', e));
  await files.download(`${url}/x`, `${files.cachesDirectory}d.txt`, { onProgress: (s) => console.log(s) });
  const form = new FormData();
  await files.appendToForm(form, 'n', { path, filename: 'é.txt' });
  await fetch(url, { method: 'POST', body: form });
  // The download has just filled this target, so the move meets a name already taken.
  await files.move(path, `${files.cachesDirectory}d.txt`);
  console.log(await files.readBase64(`${files.cachesDirectory}d.txt`), await files.exists(path), got);
  server.close();
});
