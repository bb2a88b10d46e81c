import { parseJson, readBody } from '../../http/body';
import { callerOf } from '../../http/caller';
import { notFound, Refusal } from '../../http/refusal';
import type { Area, Exchange } from '../../http/types';
import type { Identity } from '../../identity/types';
import { type Budgets, createBudgets } from '../../limits';
import { InvalidInput } from '../invalidInput';
import type { SearchableStore } from '../store';
import type { ReadAccess } from '../types';
import { frame } from './channel';
import { createConnections, type Waiting } from './connections';
import { createHistory } from './history';
import { readRequest } from './request';

const path = '/google.firestore.v1.Firestore/';
const maximumBody = 1_000_000;
/** Leaves room for any sensible query. */
const maximumMessage = 50_000;
/** The clients' library sends no more at once. */
const maximumMessages = 1000;

type Settings = {
  readonly documents: SearchableStore;
  readonly identity: Pick<Identity, 'verify'>;
  readonly access: ReadAccess;
  readonly budgets?: Budgets;
  /** Clients that have heard nothing for half as long again know that their connection has died without a word. */
  readonly keepAliveMs?: number;
};

/**
 * Live queries as the clients' SDK speaks them. A POST opens a channel and says what to listen to, one long GET after
 * another brings the answers and all later changes, and further POSTs add and remove targets.
 */
export function createLiveDocuments({
  documents,
  identity,
  access,
  budgets = createBudgets(),
  keepAliveMs = 10_000,
}: Settings): Area {
  const sources = { documents, access, history: createHistory(documents, access) };
  const connections = createConnections({ sources, identity, budgets, keepAliveMs });
  documents.onCommit((changes) => {
    sources.history.add(changes);
    connections.followAll();
  });

  async function open({ request, response }: Exchange) {
    const body = await readForm(request);
    const messages = readMessages(body);
    const authorization = /^authorization: *(.+)$/im.exec(body.get('headers') ?? '')?.[1];
    const connection = connections.open(authorization, callerOf(request));
    // Lets a browser ask on without waiting for the reply to what it has just sent: on a slow network that's a second. A
    // phone has five connections for everything, and in a silence these questions would keep what is written from leaving.
    if (request.headers.origin) response.setHeader('x-client-wire-protocol', 'h2');
    // Before the reply, by whose delay the client judges when a silent stream is a broken one.
    connections.receive(connection, messages);
    response.end(frame([[0, ['c', connection.channel.id, '', protocolVersion, serverVersion, keepAliveMs]]]));
  }

  return {
    path,
    async handle(exchange) {
      const { request, response, url } = exchange;
      if (url.pathname !== `${path}Listen/channel`) throw notFound('Channel');
      const parameters = url.searchParams;
      response.setHeader('content-type', 'text/plain; charset=utf-8');
      response.setHeader('cache-control', 'no-store');
      // Held back by a proxy, a stream is none.
      response.setHeader('x-accel-buffering', 'no');
      const id = parameters.get('SID');
      if (id === null) return open(exchange);
      const connection = connections.find(id);
      // The client knows these words, and opens a new channel.
      if (!connection) throw new Refusal(400, 'UnknownChannel', 'Unknown SID');
      const { channel } = connection;
      if (parameters.get('TYPE') === 'terminate') {
        connections.close(connection);
        response.end();
        return;
      }
      channel.acknowledge(Number(parameters.get('AID')));
      if (parameters.get('RID') === 'rpc') {
        channel.attach(response, parameters.get('CI') !== '1');
        connections.follow(connection);
      } else {
        connections.receive(connection, readMessages(await readForm(request)));
        response.end(frame(channel.state));
      }
    },
  };
}

const protocolVersion = 8;
const serverVersion = 12;

const readForm = async (request: Exchange['request']) =>
  new URLSearchParams((await readBody(request, maximumBody)).toString());

/** By their numbers, which have gaps where some are repeated together with later ones. */
function readMessages(form: URLSearchParams): ReadonlyMap<number, Waiting> {
  const first = Number(form.get('ofs') ?? 0);
  const texts = [...form].flatMap(([name, text]) => {
    const [, place] = /^req(\d+)___data__$/.exec(name) ?? [];
    return place ? [[first + Number(place), text] as const] : [];
  });
  if (texts.length > maximumMessages) throw new Refusal(400, 'TooManyMessages');
  if (texts.length !== Number(form.get('count') ?? 0)) throw new Refusal(400, 'MessageMissing');
  return new Map(texts.map(([number, text]) => [number, readMessage(text)]));
}

function readMessage(text: string): Waiting {
  if (text.length > maximumMessage) throw new Refusal(413, 'MessageTooLong');
  try {
    return { request: readRequest(parseJson(text)), size: text.length };
  } catch (error) {
    if (!(error instanceof InvalidInput)) throw error;
    throw new Refusal(400, 'MalformedMessage', error.message);
  }
}
