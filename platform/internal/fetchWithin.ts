import { endWithSilence } from '../network/lostRequests';
import { fetch } from './fetch';

/** Fails when no answer begins in time. Left alone, a request into a dead zone hangs for minutes. */
export async function fetchWithin(limitMs: number, url: string, init?: RequestInit): Promise<Response> {
  const controller = new AbortController();
  const timer = setTimeout(() => controller.abort(), limitMs);
  const forget = endWithSilence(controller);
  try {
    return await fetch(url, { ...init, signal: controller.signal });
  } finally {
    clearTimeout(timer);
    forget();
  }
}
