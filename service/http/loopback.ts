/*
 * Decides whether a request or a web address belongs to this machine: a request by the address of
 * its connection, a web address by its protocol and host name.
 */
import type { IncomingMessage } from 'node:http';

/**
 * Must match the whole name, so "localhost.example.com" fails. A URL's host name keeps the
 * brackets around an IPv6 address.
 */
const LOOPBACK_NAME = /^(localhost|127(\.\d{1,3}){3}|\[::1\])$/;

export function isFromThisMachine(request: IncomingMessage): boolean {
  const address = request.socket.remoteAddress ?? '';
  return address === '::1' || /^(::ffff:)?127\./.test(address);
}

export function parseAddress(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}

/** Whether this machine serves what stands at a web address. */
export function isLoopbackAddress(address: string): boolean {
  // What can't be parsed leaves both empty, and neither pattern matches that.
  const { protocol = '', hostname = '' } = parseAddress(address) ?? {};
  return /^https?:$/.test(protocol) && LOOPBACK_NAME.test(hostname);
}
