import type { IncomingMessage } from 'node:http';
import { isIPv6 } from 'node:net';
import { isFromThisMachine } from './loopback';

/**
 * The network address that a request comes from, for limits. A proxy on this machine adds to the request who has asked
 * it; what stands before that is only a claim.
 */
export function callerOf(request: IncomingMessage): string {
  const { 'x-forwarded-for': forwarded } = request.headers;
  const asked = isFromThisMachine(request)
    ? String(forwarded ?? '')
        .split(',')
        .at(-1)
        ?.trim()
    : undefined;
  const address = asked || (request.socket.remoteAddress ?? '');
  // Everybody is given billions of these, which begin alike.
  return isIPv6(address) && !address.startsWith('::') ? address.split(':').slice(0, 4).join(':') : address.slice(0, 64);
}
