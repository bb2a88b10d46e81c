import type { IncomingMessage, ServerResponse } from 'node:http';
import { isLoopbackAddress } from './loopback';

/**
 * The app may come from elsewhere on this machine: its development server has a port of its own.
 * Answers the browser's question whether it may send the request.
 */
export function allowLoopbackOrigin(request: IncomingMessage, response: ServerResponse): 'answered' | 'continue' {
  const { origin } = request.headers;
  // Said always: a browser must not reuse an answer that it got without asking for another origin.
  response.setHeader('vary', 'origin');
  if (origin && isLoopbackAddress(origin)) {
    response.setHeader('access-control-allow-origin', origin);
    response.setHeader('access-control-allow-credentials', 'true');
    response.setHeader('access-control-expose-headers', 'x-http-session-id, content-range, etag');
  }
  if (request.method !== 'OPTIONS' || !request.headers['access-control-request-method']) return 'continue';
  response
    .writeHead(204, {
      'access-control-allow-methods': 'GET, HEAD, POST, PUT, PATCH, DELETE',
      'access-control-allow-headers': request.headers['access-control-request-headers'] ?? '',
      'access-control-max-age': '600',
    })
    .end();
  return 'answered';
}
