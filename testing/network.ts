import { once } from 'node:events';
import { createServer, request as forward, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';

/** The way between a client and the back end, which fails on command. */
export type Network = {
  /** To be used in place of the back end's. */
  readonly url: string;
  /** How many bytes of answers have passed so far. */
  readonly passedBytes: number;
  /** Breaks every connection and refuses new ones. */
  cut(): void;
  /** Keeps every connection, but nothing passes any more: not even later on what was begun by then. */
  fallSilent(): void;
  /** Lets everything pass from now on. */
  restore(): void;
  /** Goes on to another back end, which the client takes for the same. */
  leadTo(backEndUrl: string): void;
  /** The back end does what the next request to such a path asks, but the client never hears of it. */
  loseNextAnswer(pathPart: string): void;
  /** The next request to such a path doesn't reach the back end: a gateway answers that it is down. */
  answerForNext(pathPart: string): void;
  /** Every answer, and every part of one that goes on, comes this much later. */
  delay(milliseconds: number): void;
  /** How much all answers together may bring. */
  limitSpeed(bytesPerSecond: number): void;
  stop(): Promise<void>;
};

/**
 * The file addresses that a back end hands out lead straight to it. Where these too shall fail, it has to know:
 * `backEnd.restart({ publicUrl: network.url })`.
 */
export async function startNetwork(backEndUrl: string): Promise<Network> {
  let { hostname, port } = new URL(backEndUrl);
  const pathsToLose: string[] = [];
  const pathsToAnswer: string[] = [];
  let isCut = false;
  let isSilent = false;
  let silenceCount = 0;
  let latency = 0;
  let passedBytes = 0;
  let speed = Infinity;
  let isFreeAt = 0;

  /** Whether the request is one of those, each of which is meant once. */
  function isMeant({ method, url = '' }: IncomingMessage, paths: string[]): boolean {
    // A browser's question whether it may ask is not yet the request.
    const at = method === 'OPTIONS' ? -1 : paths.findIndex((part) => url.includes(part));
    return at >= 0 && paths.splice(at, 1).length > 0;
  }

  function passOn(request: IncomingMessage, response: ServerResponse): void {
    if (isSilent) return;
    const silencesBefore = silenceCount;
    if (isMeant(request, pathsToAnswer)) {
      request.resume();
      return void response.writeHead(503).end();
    }
    const isLost = isMeant(request, pathsToLose);
    const { method, url: path, headers } = request;
    const forwarded = forward({ hostname, port, method, path, headers, agent: false });
    request.pipe(forwarded);
    request.on('error', () => forwarded.destroy());
    response.on('close', () => forwarded.destroy());
    forwarded.on('error', () => response.destroy());
    forwarded.on('response', (answer) => {
      if (isLost) return response.destroy();
      // Kept in order also when the delay changes on the way.
      let passed = Promise.resolve();
      const pass = (act: () => void, size = 0) => {
        isFreeAt = Math.max(isFreeAt, Date.now()) + (1000 * size) / speed;
        const due = isFreeAt + latency;
        passed = passed
          .then(() => (due > Date.now() ? wait(due - Date.now()) : undefined))
          .then(() => {
            if (silenceCount === silencesBefore) act();
          });
      };
      // A browser silently repeats what was lost on a connection that it had used before, so none is used twice.
      const answerHeaders = { ...answer.headers, connection: 'close' };
      pass(() => response.writeHead(answer.statusCode ?? 502, answerHeaders).flushHeaders());
      answer.on('data', (part) => {
        const write = () => {
          passedBytes += part.length;
          response.write(part);
        };
        pass(write, part.length);
      });
      answer.on('end', () => pass(() => response.end()));
      answer.on('error', () => response.destroy());
    });
  }

  const server = createServer(passOn);
  server.on('connection', (socket) => isCut && socket.destroy());
  server.listen(0, '127.0.0.1');
  await once(server, 'listening');

  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    get passedBytes() {
      return passedBytes;
    },
    cut() {
      isCut = true;
      server.closeAllConnections();
    },
    fallSilent() {
      isSilent = true;
      silenceCount += 1;
    },
    restore() {
      isCut = false;
      isSilent = false;
      pathsToLose.length = 0;
      pathsToAnswer.length = 0;
    },
    leadTo(otherUrl) {
      ({ hostname, port } = new URL(otherUrl));
      server.closeAllConnections();
    },
    loseNextAnswer: (pathPart) => void pathsToLose.push(pathPart),
    answerForNext: (pathPart) => void pathsToAnswer.push(pathPart),
    delay(milliseconds) {
      latency = milliseconds;
    },
    limitSpeed(bytesPerSecond) {
      speed = bytesPerSecond;
    },
    async stop() {
      const closed = once(server, 'close');
      server.close();
      server.closeAllConnections();
      await closed;
    },
  };
}
