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

/** A film takes its time to get out of a building site. The usual limit of five minutes would cut it off each time. */
const requestTimeout = 24 * 60 * 60 * 1000;
/** On a slow network each new connection costs as long as a request, and people pause between two taps. */
const keepAliveTimeout = 60 * 1000;
/** What goes on sends at least a sign of life every half minute. */
const silenceLimitMs = 2 * 60 * 1000;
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
  const server = createServer(
    { requestTimeout, keepAliveTimeout },
    (request, response) => void answer(areas, request, response),
  );
  server.setTimeout(silenceLimitMs);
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
    // Further on in an address stand the names of files, the keys of invitations and signatures.
    if (!(error instanceof Refusal))
      console.error(request.method, /^(\/[^/?]*){0,2}/.exec(request.url ?? '')?.[0], error);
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
