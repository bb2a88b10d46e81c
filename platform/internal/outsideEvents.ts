import { backEndUrl } from './backEnd';
import { fetchWithin } from './fetchWithin';

type OutsideService = 'analytics' | 'cloud-analytics' | 'monitoring' | 'attribution' | 'support-chat';

const maximumWaiting = 200;
const answerLimitMs = 15_000;
/** Leaves the network and the processor to what people wait for: most events come at a start or a touch. */
const restMs = 1000;

const waiting: { service: OutsideService; body: string }[] = [];
let isAtWork = false;

/**
 * Tells an outside service that something happened, by way of the back end. Never fails, since no user should notice:
 * without network events wait for the next one, and beyond a limit the oldest are given up.
 */
export function reportEvent(service: OutsideService, name: string, details: unknown = {}): void {
  const body = encode(name, details);
  if (!body) return;
  waiting.push({ service, body });
  if (waiting.length > maximumWaiting) waiting.shift();
  if (isAtWork) return;
  isAtWork = true;
  setTimeout(send, restMs);
}

function encode(name: string, details: unknown): string | undefined {
  try {
    return JSON.stringify({ name, details });
  } catch (error) {
    console.warn(`The event "${name}" cannot be written as JSON.`, error);
    return undefined;
  }
}

/** One at a time: the services tell the order of events by their arrival. */
async function send(): Promise<void> {
  for (let event = waiting.shift(); event; event = waiting.shift()) {
    const { service, body } = event;
    const headers = { 'Content-Type': 'application/json' };
    try {
      await fetchWithin(answerLimitMs, `${backEndUrl}/outside/events/${service}`, { method: 'POST', headers, body });
    } catch {
      if (waiting.length < maximumWaiting) waiting.unshift(event);
      break;
    }
  }
  isAtWork = false;
}
