import type { IncomingMessage } from 'node:http';
import type { DocumentStore } from '../documents/types';
import { readBody } from '../http/body';
import { isFromThisMachine, isLoopbackAddress } from '../http/loopback';
import { answerPage } from '../http/page';
import { notFound, Refusal } from '../http/refusal';
import type { Area, Exchange } from '../http/types';
import type { Identity } from '../identity/types';
import type { OutsideWorld } from '../outside/types';
import { correctPerson, correctWorkspace } from './names';
import { buildConsolePage, buildRefusalPage } from './page';

const PATH = '/console';
const MAXIMUM_FORM_BYTES = 64 * 1024;

type Services = { documents: DocumentStore; outside: OutsideWorld; identity: Identity };
/** Each gives the part of the page to come back to. */
type Action = (form: URLSearchParams) => string;

/**
 * The page shows codes that open accounts, so it is for who sits at this machine. A site elsewhere could point its own
 * name at the loopback address to read it; then the host that the browser names is not a loopback one.
 */
const isTrusted = (request: IncomingMessage) =>
  isFromThisMachine(request) && isLoopbackAddress(`http://${request.headers.host}`);

function parseFlagValue(text: string, current: unknown): unknown {
  if (typeof current === 'string') return text;
  try {
    return JSON.parse(text);
  } catch {
    throw new Refusal(400, 'InvalidFlagValue');
  }
}

export function createConsole(services: Services): Area {
  const { outside, identity } = services;
  const actions = new Map<string, Action>([
    [
      `${PATH}/flags`,
      (form) => {
        const name = form.get('name') ?? '';
        outside.setFlag(name, parseFlagValue(form.get('value') ?? '', outside.flags()[name]));
        return 'flags';
      },
    ],
    [
      `${PATH}/provider-sessions/end`,
      (form) => {
        identity.endProviderSessions(form.get('userId') ?? '');
        return 'provider-sessions';
      },
    ],
    [
      `${PATH}/names/person`,
      (form) => {
        correctPerson(services, form);
        return 'names';
      },
    ],
    [
      `${PATH}/names/workspace`,
      (form) => {
        correctWorkspace(services, form);
        return 'names';
      },
    ],
  ]);

  const act = async ({ request, response, url }: Exchange) => {
    const action = actions.get(url.pathname);
    if (!action) throw notFound('Action');
    if (request.headers.origin !== `http://${request.headers.host}`) throw new Refusal(403, 'ForeignOrigin');
    const form = new URLSearchParams((await readBody(request, MAXIMUM_FORM_BYTES)).toString());
    let part: string;
    try {
      part = action(form);
    } catch (error) {
      if (error instanceof Refusal) return answerPage(response, error.status, buildRefusalPage(PATH));
      throw error;
    }
    response.writeHead(303, { location: `${PATH}#${part}` }).end();
  };

  return {
    path: PATH,
    async handle(exchange) {
      const { request, response, url } = exchange;
      if (!isTrusted(request)) throw new Refusal(403, 'OnlyOnThisMachine');
      // Other pages of this machine may use the back end, but not read this.
      response.removeHeader('access-control-allow-origin');
      if (request.method === 'POST') return act(exchange);
      if (request.method !== 'GET' || url.pathname !== PATH) throw notFound('Page');
      answerPage(response, 200, buildConsolePage(outside, identity));
    },
  };
}
