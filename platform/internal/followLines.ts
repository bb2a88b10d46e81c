import { endWithSilence } from '../network/lostRequests';
import { backEndUrl } from './backEnd';
import { brokenConnections } from './brokenConnections';
import { fetch } from './fetch';

const firstPauseMs = 1_000;
const longestPauseMs = 30_000;
/** The back end writes an empty line every 20 seconds, so that a longer silence means a dead connection. */
const silenceLimitMs = 50_000;

export type Following = {
  /** Asked before every attempt; without headers there is none, only another pause. */
  headers?(): Promise<Record<string, string> | undefined>;
  onOpen?(): void;
  onValue(value: unknown): void;
  onBreak?(): void;
};

/**
 * Reads an answer of the back end that never ends, one JSON value a line, and asks for it anew whenever it breaks off.
 * Returns what ends it.
 */
export function followLines(
  path: string,
  { headers = async () => ({}), onOpen, onValue, onBreak }: Following,
): () => void {
  let isFollowing = true;
  let pauseMs = firstPauseMs;
  let wake = () => {};
  let controller = new AbortController();

  function take(line: string): void {
    try {
      onValue(JSON.parse(line));
    } catch (error) {
      console.error(`A message of ${path} could not be taken in.`, error);
    }
  }

  async function readOnce(): Promise<void> {
    const sent = await headers();
    if (!sent || !isFollowing) return;
    controller = new AbortController();
    const { signal } = controller;
    let timer = setTimeout(() => controller.abort(), silenceLimitMs);
    let forget = endWithSilence(controller, { isLasting: true });
    try {
      const response = await fetch(`${backEndUrl}${path}`, { headers: sent, signal });
      if (!response.ok || !response.body) return;
      onOpen?.();
      const reader = response.body.getReader();
      const decoder = new TextDecoder();
      let rest = '';
      for (let part = await reader.read(); !part.done; part = await reader.read()) {
        clearTimeout(timer);
        timer = setTimeout(() => controller.abort(), silenceLimitMs);
        forget();
        forget = endWithSilence(controller, { isLasting: true });
        pauseMs = firstPauseMs;
        const lines = (rest + decoder.decode(part.value, { stream: true })).split('\n');
        rest = lines.pop() ?? '';
        for (const line of lines) if (line && isFollowing) take(line);
      }
    } finally {
      clearTimeout(timer);
      forget();
    }
  }

  async function follow(): Promise<void> {
    while (isFollowing) {
      // Whatever ended it, the cure is to ask again.
      await readOnce().catch(() => {});
      if (!isFollowing) return;
      brokenConnections.notify();
      onBreak?.();
      await new Promise<void>((resolve) => {
        const timer = setTimeout(resolve, pauseMs);
        wake = () => {
          clearTimeout(timer);
          resolve();
        };
      });
      pauseMs = Math.min(2 * pauseMs, longestPauseMs);
    }
  }

  void follow();
  return () => {
    isFollowing = false;
    controller.abort();
    wake();
  };
}
