import { clearInterval, setInterval } from 'node:timers';
import { parseJson, readBody } from '../../http/body';
import { notFound, Refusal } from '../../http/refusal';
import type { Area, Exchange } from '../../http/types';
import type { Identity } from '../../identity/types';
import { InvalidInput } from '../invalidInput';
import type { SearchableStore } from '../store';
import type { ReadAccess, Reader } from '../types';
import { type Channel, createChannel, frame, noop } from './channel';
import { createHistory } from './history';
import { type Request, readRequest } from './request';
import { createSession, type Message, type Session } from './session';

type Connection = {
  readonly channel: Channel;
  readonly session: Session;
  /** Of a client that is signed in. */
  readonly authorization: string | undefined;
  /** How many of the client's messages have arrived: it repeats those that may have been lost. */
  received: number;
  /** Of these, the ones that aren't answered yet. */
  readonly waiting: Request[];
  isOver: boolean;
};

const path = '/google.firestore.v1.Firestore/';
const maximumBody = 1_000_000;
/** Leaves room for any sensible query. */
const maximumMessage = 50_000;
/** Far more than an app listens to at once. */
const maximumWaiting = 5000;
/** Anybody can open a channel. Beyond so many, the oldest goes that nobody holds open. */
const maximumConnections = 10_000;

/**
 * Live queries as the clients' SDK speaks them. A POST opens a channel and says what to listen to, one long GET after
 * another brings the answers and all later changes, and further POSTs add and remove targets.
 */
export function createLiveDocuments({
  documents,
  identity,
  access,
  keepAliveMs = 30_000,
}: {
  readonly documents: SearchableStore;
  readonly identity: Pick<Identity, 'verify'>;
  readonly access: ReadAccess;
  readonly keepAliveMs?: number;
}): Area {
  const sources = { documents, access, history: createHistory(documents, access) };
  const connections = new Map<string, Connection>();
  let timer: NodeJS.Timeout | undefined;

  documents.onCommit((changes) => {
    sources.history.add(changes);
    for (const connection of connections.values()) follow(connection);
  });

  /** What a client can't be told now it is told with the next change, or when it has caught up. */
  function follow(connection: Connection) {
    const { channel, session, waiting } = connection;
    while (!channel.isCongested && !connection.isOver) {
      const request = waiting.shift();
      if (!request) return tell(connection, session.update);
      tell(connection, () => session.answer(request));
    }
  }

  /** Whatever goes wrong ends the stream: the client opens another and goes on from what it was told. */
  function tell(connection: Connection, findMessages: () => readonly (Message | typeof noop)[]) {
    if (connection.isOver) return;
    try {
      const messages = findMessages();
      if (messages.length === 0) return;
      if (connection.authorization) identity.verify(connection.authorization);
      connection.channel.send(messages);
    } catch (error) {
      connection.isOver = true;
      const isSignedOut = isUnauthenticated(error);
      if (!isSignedOut) console.error('A live query failed', error);
      const status = isSignedOut ? 'UNAUTHENTICATED' : 'INTERNAL';
      connection.channel.send([{ error: { status, message: 'The stream has ended' } }]);
    }
  }

  function forgetSilentConnection() {
    for (const { channel } of connections.values()) {
      if (channel.silentSince === undefined) continue;
      connections.delete(channel.id);
      return;
    }
  }

  function keepAlive() {
    for (const connection of connections.values()) {
      const { id, isOpen, silentSince } = connection.channel;
      // A client whose network failed tries for about a minute to go on with its channel.
      if (silentSince !== undefined && Date.now() - silentSince > 3 * keepAliveMs) connections.delete(id);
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

  async function open({ request, response }: Exchange) {
    const body = await readForm(request);
    const messages = readMessages(body);
    const authorization = /^authorization: *(.+)$/im.exec(body.get('headers') ?? '')?.[1];
    const reader = identify(authorization);
    const connection: Connection = {
      channel: createChannel(),
      session: createSession(sources, reader),
      authorization: reader && authorization,
      received: 0,
      waiting: [],
      isOver: false,
    };
    if (connections.size >= maximumConnections) forgetSilentConnection();
    connections.set(connection.channel.id, connection);
    timer ??= setInterval(keepAlive, keepAliveMs).unref();
    // Before the reply, by whose delay the client judges when a silent stream is a broken one.
    receive(connection, messages);
    response.end(frame([[0, ['c', connection.channel.id, '', protocolVersion, serverVersion, keepAliveMs]]]));
  }

  function receive(connection: Connection, { first, requests }: Messages) {
    requests.forEach((request, at) => {
      if (first + at < connection.received) return;
      if (first + at !== connection.received) throw new Refusal(400, 'MessageMissing');
      if (connection.waiting.length === maximumWaiting) throw new Refusal(429, 'TooManyMessages');
      connection.received++;
      connection.waiting.push(request);
    });
    follow(connection);
  }

  return {
    path,
    async handle(exchange) {
      const { request, response, url } = exchange;
      if (url.pathname !== `${path}Listen/channel`) throw notFound('Channel');
      const parameters = url.searchParams;
      response.setHeader('content-type', 'text/plain; charset=utf-8');
      response.setHeader('cache-control', 'no-store');
      const id = parameters.get('SID');
      if (id === null) return open(exchange);
      const connection = connections.get(id);
      // The client knows these words, and opens a new channel.
      if (!connection) throw new Refusal(400, 'UnknownChannel', 'Unknown SID');
      const { channel } = connection;
      if (parameters.get('TYPE') === 'terminate') {
        connections.delete(id);
        channel.close();
        response.end();
        return;
      }
      channel.acknowledge(Number(parameters.get('AID')));
      if (parameters.get('RID') === 'rpc') {
        channel.attach(response, parameters.get('CI') !== '1');
        follow(connection);
      } else {
        receive(connection, readMessages(await readForm(request)));
        response.end(frame(channel.state));
      }
    },
  };
}

const protocolVersion = 8;
const serverVersion = 12;

const isUnauthenticated = (error: unknown) => error instanceof Refusal && error.status === 401;

const readForm = async (request: Exchange['request']) =>
  new URLSearchParams((await readBody(request, maximumBody)).toString());

type Messages = { readonly first: number; readonly requests: readonly Request[] };

function readMessages(form: URLSearchParams): Messages {
  const requests: Request[] = [];
  for (let at = 0; at < Number(form.get('count')); at++) {
    const text = form.get(`req${at}___data__`) ?? '';
    if (text.length > maximumMessage) throw new Refusal(413, 'MessageTooLong');
    try {
      requests.push(readRequest(parseJson(text)));
    } catch (error) {
      if (!(error instanceof InvalidInput)) throw error;
      throw new Refusal(400, 'MalformedMessage', error.message);
    }
  }
  return { first: Number(form.get('ofs') ?? 0), requests };
}
