import { clearInterval, setInterval, setTimeout } from 'node:timers';
import { Refusal } from '../../http/refusal';
import type { Identity } from '../../identity/types';
import type { Budgets } from '../../limits';
import { most } from '../../limits/figures';
import { workFor } from '../../limits/work';
import type { Reader } from '../types';
import { type Channel, createChannel, noop } from './channel';
import type { Request } from './request';
import { createRounds, sliceMs } from './rounds';
import { createSession, type Message, type Session, type Sources } from './session';

/** `size` is the length of the text that it came as. */
export type Waiting = { readonly request: Request; readonly size: number };

export type Connection = {
  readonly channel: Channel;
  readonly session: Session;
  /** Of a client that is signed in. */
  readonly authorization: string | undefined;
  /** Who it is to be put down to: the person, or a stranger's network address. */
  readonly caller: string;
  /** How many of the client's messages have arrived: it repeats those that may have been lost. */
  received: number;
  /** Of these, the ones that aren't answered yet. */
  readonly waiting: Waiting[];
  /** Messages that have overtaken others, by their numbers. */
  readonly early: Map<number, Waiting>;
  waitingSize: number;
  isOver: boolean;
  /** Its caller has kept everybody waiting, and now waits in turn. */
  isHeldBack: boolean;
  /** It was just told of a change, and hears of the next ones together. */
  isGathering: boolean;
  /** When it last was, and for how long. */
  gathered: { until: number; forMs: number };
};

type Settings = {
  readonly sources: Sources;
  readonly identity: Pick<Identity, 'verify'>;
  readonly budgets: Budgets;
  readonly keepAliveMs: number;
};

/**
 * A client stores every update by itself, which takes it longer than to send a message. So a change is told at once, and
 * those that follow it closely come together. Nobody notices so short a time.
 */
export const gatheringMs = 100;
/** Where changes don't stop coming, as while a client sends what it has kept for a day, more and more come together. */
const longestGatheringMs = 500;

/** Everybody who listens, told of what they asked for and of what changes. */
export function createConnections({ sources, identity, budgets, keepAliveMs }: Settings) {
  const connections = new Map<string, Connection>();
  let timer: NodeJS.Timeout | undefined;

  /** What a client can't be told now it is told with the next change, or when it has caught up. */
  const follow = createRounds((connection: Connection) => {
    const { channel, session, waiting, caller } = connection;
    if (channel.isCongested || connection.isOver || connection.isHeldBack) return;
    const pause = budgets.waitFor('work', caller);
    if (pause > 0) return setAside(connection, 'isHeldBack', pause);
    workFor(budgets, caller, () => {
      if (isNextReady(connection)) answerWaiting(connection);
      else if (tell(connection, session.update)) gather(connection);
    });
    if (session.isBehind || waiting.length > 0) follow([connection]);
  });

  const isNextReady = ({ session, waiting: [next] }: Connection) =>
    next !== undefined && session.isReadyFor(next.request);

  /** As many as a turn has time for. */
  function answerWaiting(connection: Connection): void {
    const { channel, session, waiting } = connection;
    const end = performance.now() + sliceMs;
    const hasTime = () => performance.now() < end && !channel.isCongested && isNextReady(connection);
    for (let next = waiting.shift(); next; next = hasTime() ? waiting.shift() : undefined) {
      const { request, size } = next;
      connection.waitingSize -= size;
      tell(connection, () => session.answer(request));
    }
    tell(connection, session.completeAnswers);
  }

  function setAside(connection: Connection, reason: 'isHeldBack' | 'isGathering', forMs: number): void {
    connection[reason] = true;
    const goOn = () => {
      connection[reason] = false;
      follow([connection]);
    };
    setTimeout(goOn, forMs).unref();
  }

  function gather(connection: Connection): void {
    const { until, forMs } = connection.gathered;
    const isGoingOn = Date.now() - until < gatheringMs;
    const pause = isGoingOn ? Math.min(2 * forMs, longestGatheringMs) : gatheringMs;
    connection.gathered = { until: Date.now() + pause, forMs: pause };
    setAside(connection, 'isGathering', pause);
  }

  /**
   * Returns whether there was something to tell. Whatever goes wrong ends the stream: the client opens another and goes on
   * from what it was told.
   */
  function tell(connection: Connection, findMessages: () => readonly (Message | typeof noop)[]): boolean {
    if (connection.isOver) return false;
    try {
      const messages = findMessages();
      if (messages.length === 0) return false;
      if (connection.authorization) identity.verify(connection.authorization);
      connection.channel.send(messages);
      return true;
    } catch (error) {
      connection.isOver = true;
      const isSignedOut = isUnauthenticated(error);
      if (!isSignedOut) console.error('A live query failed', error);
      const status = isSignedOut ? 'UNAUTHENTICATED' : 'INTERNAL';
      connection.channel.send([{ error: { status, message: 'The stream has ended' } }]);
      return false;
    }
  }

  function keepAlive() {
    for (const connection of connections.values()) {
      const { id, isOpen, silentSince } = connection.channel;
      // A client whose network failed tries for about a minute to go on with its channel.
      if (silentSince !== undefined && Date.now() - silentSince > 6 * keepAliveMs) connections.delete(id);
      if (isOpen) {
        tell(connection, () => {
          const messages = connection.session.confirm();
          return messages.length > 0 ? messages : [noop];
        });
      }
    }
    if (connections.size > 0) return;
    clearInterval(timer);
    timer = undefined;
  }

  function identify(authorization: string | undefined): Reader | undefined {
    try {
      return identity.verify(authorization);
    } catch (error) {
      if (isUnauthenticated(error)) return undefined;
      throw error;
    }
  }

  /** The client of a connection that goes without a word opens another one, and asks for what it lacks. */
  function close({ channel }: Connection): void {
    connections.delete(channel.id);
    channel.close();
  }

  /** The oldest that nobody holds open goes, or else the oldest. */
  function makeRoom(among: readonly Connection[], limit: number): void {
    const [oldest] = among;
    if (!oldest || among.length < limit) return;
    close(among.find(({ channel }) => channel.silentSince !== undefined) ?? oldest);
  }

  function unreadSizeOf({ channel, waitingSize }: Connection): number {
    const [, , pendingSize] = channel.state;
    return pendingSize + waitingSize;
  }

  /** Those who ask and don't read must not fill the memory. */
  function dropGreediest(): void {
    const all = [...connections.values()];
    const total = all.reduce((size, connection) => size + unreadSizeOf(connection), 0);
    if (total < most.unread) return;
    close(all.reduce((one, other) => (unreadSizeOf(other) > unreadSizeOf(one) ? other : one)));
  }

  return {
    find: (id: string) => connections.get(id),
    close,
    follow: (connection: Connection) => follow([connection]),
    /** To be called after each commit. */
    followAll: () => follow([...connections.values()].filter(({ isGathering }) => !isGathering)),

    open(authorization: string | undefined, address: string): Connection {
      const reader = identify(authorization);
      const connection: Connection = {
        channel: createChannel(),
        session: createSession(sources, reader),
        authorization: reader && authorization,
        caller: reader?.userId ?? address,
        received: 0,
        early: new Map(),
        waiting: [],
        waitingSize: 0,
        isOver: false,
        isHeldBack: false,
        isGathering: false,
        gathered: { until: 0, forMs: 0 },
      };
      const all = [...connections.values()];
      makeRoom(all, most.allConnections);
      makeRoom(
        all.filter(({ caller }) => caller === connection.caller),
        most.connections,
      );
      connections.set(connection.channel.id, connection);
      timer ??= setInterval(keepAlive, keepAliveMs).unref();
      return connection;
    },

    receive(connection: Connection, messages: ReadonlyMap<number, Waiting>): void {
      const { early, waiting } = connection;
      for (const [number, message] of messages) {
        if (number < connection.received || early.has(number)) continue;
        if (connection.waitingSize + message.size > most.waitingRequests) throw new Refusal(429, 'TooManyMessages');
        early.set(number, message);
        connection.waitingSize += message.size;
      }
      for (let next = early.get(connection.received); next; next = early.get(connection.received)) {
        early.delete(connection.received++);
        waiting.push(next);
      }
      dropGreediest();
      follow([connection]);
    },
  };
}

const isUnauthenticated = (error: unknown) => error instanceof Refusal && error.status === 401;
