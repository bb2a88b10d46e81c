/*
 * Serves the files of one folder over HTTP on this machine alone, until the caller stops it. A
 * folder without an index.html is refused before anything listens.
 */
import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join, normalize } from 'node:path';
import { contentTypeOf } from '../../service/http/contentTypes';

/** Serves a built page on a port of its own. */
export async function serveFolder(folder: string): Promise<{ url: string; stop(): void }> {
  if (!existsSync(join(folder, 'index.html'))) throw new Error(`There is no page in ${folder}: build it first`);
  const server = createServer(async (request, response) => {
    // The query is dropped and escapes are decoded: /a%20b.js?v=1 reads "a b.js".
    const path = normalize(decodeURIComponent(new URL(request.url ?? '/', 'http://localhost').pathname));
    const file = join(folder, path === '/' ? 'index.html' : path);
    try {
      const content = await readFile(file);
      response.setHeader('Content-Type', contentTypeOf(file));
      response.end(content);
    } catch {
      response.writeHead(404).end();
    }
  });
  // Port 0 lets the system pick a free one, which is known only once the server listens.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    stop() {
      // Closing alone would still wait for connections with a request under way.
      server.close();
      server.closeAllConnections();
    },
  };
}
