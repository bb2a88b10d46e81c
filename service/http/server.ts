import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { networkInterfaces } from 'node:os';
import { sendError } from './answers';
import { allowLoopbackOrigin } from './crossOrigin';
import { notFound, Refusal } from './refusal';
import type { Area } from './types';

export type HttpServer = { readonly url: string; close(): Promise<void> };
type Assembly = { readonly areas: readonly Area[] };

/** What is still open then (a listener's channel, a stalled download) is cut. */
const closingGraceMs = 500;

/**
 * Listens before the areas exist, since they need to know the address, of which the system may have chosen the port.
 * `assemble` is synchronous, so that no request can come in between.
 */
export async function startHttpServer<Assembled extends Assembly>(
  { host, port }: { host: string; port: number },
  assemble: (url: string) => Assembled,
): Promise<HttpServer & Assembled> {
  let areas: readonly Area[] = [];
  const server = createServer((request, response) => void answer(areas, request, response));
  server.listen(port, host);
  await once(server, 'listening');
  const url = urlOf(server.address() as AddressInfo);

  const close = async () => {
    const closed = once(server, 'close');
    server.close();
    const timer = setTimeout(() => server.closeAllConnections(), closingGraceMs);
    await closed;
    clearTimeout(timer);
  };
  try {
    const assembled = assemble(url);
    areas = assembled.areas;
    return { ...assembled, url, close };
  } catch (error) {
    await close();
    throw error;
  }
}

/** Who listens everywhere is reached from the same network, a phone for example, at this machine's address there. */
function urlOf({ address, family, port }: AddressInfo): string {
  const isEverywhere = address === '0.0.0.0' || address === '::';
  const addresses = isEverywhere ? Object.values(networkInterfaces()).flat() : [];
  const outward = addresses.find((each) => each?.family === 'IPv4' && !each.internal);
  if (outward) return `http://${outward.address}:${port}`;
  return `http://${family === 'IPv6' ? `[${address}]` : address}:${port}`;
}

async function answer(areas: readonly Area[], request: IncomingMessage, response: ServerResponse): Promise<void> {
  try {
    response.setHeader('x-content-type-options', 'nosniff');
    if (allowLoopbackOrigin(request, response) === 'answered') return;
    const url = parseUrl(request.url);
    const area = areas.find(({ path }) => url.pathname.startsWith(path));
    if (!area) throw notFound('Page');
    await area.handle({ request, response, url });
  } catch (error) {
    // The other side has gone: nobody is left to tell, and nothing is wrong here.
    if (response.destroyed || request.errored) return;
    if (!(error instanceof Refusal)) console.error(request.method, request.url?.replace(/\?.*/, ''), error);
    if (response.headersSent) response.destroy();
    else sendError(response, error);
  }
}

function parseUrl(path = '/'): URL {
  try {
    return new URL(`http://localhost${path}`);
  } catch {
    throw new Refusal(400, 'MalformedAddress');
  }
}
