import { backEndUrl } from './backEnd';
import { fetchWithin } from './fetchWithin';

type OutsideService = 'analytics' | 'cloud-analytics' | 'monitoring' | 'attribution' | 'support-chat';

const maximumWaiting = 200;
/** In characters, far below what the back end takes at once. */
const maximumLength = 20_000;
/** Leaves the network and the processor to what people wait for: most events come at a start or a touch. */
const gatheringMs = 1000;
const answerLimitMs = 15_000;

const waiting: string[] = [];
let isSending = false;

/**
 * Tells an outside service that something happened, by way of the back end. Never fails, since no user should notice:
 * without network events wait for the next one, and beyond a limit the oldest are given up.
 */
export function reportEvent(service: OutsideService, name: string, details: unknown = {}): void {
  const event = encode(service, name, details);
  if (!event) return;
  waiting.push(event);
  dropOldest();
  void send();
}

function encode(service: OutsideService, name: string, details: unknown): string | undefined {
  try {
    return JSON.stringify({ service, name, details });
  } catch (error) {
    console.warn(`The event "${name}" cannot be written as JSON.`, error);
    return undefined;
  }
}

/** Tells it at once, for whoever wants to know the outcome: fails unless the service has taken the event. */
export async function deliverEvent(service: OutsideService, name: string, details: unknown = {}): Promise<void> {
  const answer = await post(JSON.stringify([{ service, name, details }]));
  if (!answer.ok) throw new Error(`The service refused the event with status ${answer.status}.`);
}

const post = (body: string): Promise<Response> =>
  fetchWithin(answerLimitMs, `${backEndUrl}/outside/events`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body,
  });

const dropOldest = () => waiting.splice(0, waiting.length - maximumWaiting);

function takeOldest(): string[] {
  let length = 0;
  const end = waiting.findIndex((event) => {
    length += event.length;
    return length > maximumLength;
  });
  return waiting.splice(0, end === -1 ? waiting.length : Math.max(end, 1));
}

/** In the order in which they happened, those of a moment together. */
async function send(): Promise<void> {
  if (isSending) return;
  isSending = true;
  while (waiting.length > 0) {
    await new Promise((resolve) => setTimeout(resolve, gatheringMs));
    const events = takeOldest();
    try {
      await post(`[${events.join()}]`);
    } catch {
      waiting.unshift(...events);
      dropOldest();
      break;
    }
  }
  isSending = false;
}
