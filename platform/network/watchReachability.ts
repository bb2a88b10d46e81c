import { backEndUrl } from '../internal/backEnd';
import { brokenConnections } from '../internal/brokenConnections';
import { fetchWithin } from '../internal/fetchWithin';
import { firstScreen } from '../internal/firstScreen';
import { createListeners } from '../internal/listeners';
import type { Reachability, ReachabilityReport } from './contract';
import { lateRequests, silenceEnds } from './lostRequests';

/** The slowest answer that still counts as one. */
const answerLimitMs = 60_000;
/** Without an answer for so long, a network is silent. One that was slow before gets more time. */
const shortestPatienceMs = 8_000;
/** A loss usually shows itself by a connection that breaks, so that asking is only for networks that fall silent. */
const pauseWhileReachableMs = 20_000;
const pauseWhileLostMs = 3_000;

/**
 * The hosted back end has no answer of its own to this question. But at an encrypted address nobody else can answer, so
 * that there whatever comes will do, except from a gateway whose back end is down.
 */
async function askBackEnd(limitMs: number): Promise<boolean> {
  const isEncrypted = backEndUrl.startsWith('https:');
  // Without credentials, browsers use connections of their own: those of all else may be taken by silent requests.
  const request: RequestInit = { cache: 'no-store', credentials: 'omit', mode: isEncrypted ? 'no-cors' : 'cors' };
  try {
    const { status } = await fetchWithin(limitMs, `${backEndUrl}/reachable`, request);
    // A hotel's sign-in page answers everything too.
    return status === 204 || (isEncrypted && status < 500);
  } catch {
    return false;
  }
}

/**
 * A device may be connected and yet reach nothing: in a cellar, behind a sign-in page, while the back end is down. So
 * the back end itself is asked, at once when the connection changes and now and then in between.
 *
 * `onChange` reports every change of the connection, with its generation if it is a cellular one.
 */
export function watchReachability(onChange: (listener: (cellularGeneration?: string) => void) => void): Reachability {
  const listeners = createListeners<[ReachabilityReport]>();
  let report: ReachabilityReport = {};
  let patienceMs = shortestPatienceMs;
  let lastAnswerAt = 0;
  /** Set while a question is late: when that was noticed. */
  let silentSince: number | undefined;
  /**
   * Only one question waits for a slow network, since each takes up a connection. Those after it end sooner: they notice
   * when the network is quick again.
   */
  let isSlowAnswerAwaited = false;
  let latestQuestion: Promise<boolean> | undefined;
  /** Set between two checks. */
  let timer: ReturnType<typeof setTimeout> | undefined;

  function update(change: ReachabilityReport): void {
    const previous = report;
    report = { ...report, ...change };
    const isNews =
      report.isInternetReachable !== previous.isInternetReachable ||
      report.cellularGeneration !== previous.cellularGeneration;
    if (isNews && report.isInternetReachable !== undefined) listeners.notify(report);
  }

  async function ask(): Promise<boolean> {
    const askedAt = performance.now();
    const canWait = !isSlowAnswerAwaited;
    isSlowAnswerAwaited = true;
    const isAnswered = await askBackEnd(canWait ? answerLimitMs : patienceMs + pauseWhileLostMs);
    if (canWait) isSlowAnswerAwaited = false;
    if (!isAnswered) return false;
    lastAnswerAt = performance.now();
    patienceMs = Math.min(answerLimitMs, Math.max(shortestPatienceMs, 2 * (lastAnswerAt - askedAt)));
    // If it's the late question that is answered, the network is only slow.
    const hasBeenSilent = silentSince !== undefined && silentSince <= askedAt;
    silentSince = undefined;
    // Whatever is still on its way gets the time to arrive.
    if (hasBeenSilent) setTimeout(() => silenceEnds.notify(askedAt), patienceMs / 2);
    // However late: something gets through.
    update({ isInternetReachable: true });
    return true;
  }

  /** A failure counts only while no newer question was asked: the connection may have changed since. */
  async function check(): Promise<void> {
    clearTimeout(timer);
    timer = undefined;
    const askedAt = performance.now();
    /** Also an answer to an earlier question shows that the network is only slow. */
    const isAnswered = () => lastAnswerAt > askedAt;
    const question = ask();
    latestQuestion = question;
    let timeout: ReturnType<typeof setTimeout> | undefined;
    const silence = new Promise<'silent'>((resolve) => {
      timeout = setTimeout(() => resolve('silent'), patienceMs);
    });
    // The network may be back already, and only this question lost.
    const secondQuestion = setTimeout(() => {
      if (isAnswered()) return;
      silentSince ??= performance.now();
      void ask();
    }, patienceMs / 2);
    const outcome = await Promise.race([question, silence]);
    clearTimeout(timeout);
    clearTimeout(secondQuestion);
    if (latestQuestion !== question) return;
    const isInternetReachable = outcome === 'silent' ? isAnswered() : outcome;
    // A silent question has taken long enough.
    const pauseWhileUnreachableMs = outcome === 'silent' ? 0 : pauseWhileLostMs;
    timer = setTimeout(check, isInternetReachable ? pauseWhileReachableMs : pauseWhileUnreachableMs);
    update({ isInternetReachable });
  }

  onChange((cellularGeneration) => {
    update({ cellularGeneration });
    void check();
  });
  brokenConnections.add(() => void check());
  lateRequests.add(() => {
    if (timer) void check();
  });
  void firstScreen.untilDrawn().then(check);

  return {
    onReport(listener) {
      const remove = listeners.add(listener);
      if (report.isInternetReachable !== undefined) listener(report);
      return remove;
    },
    async read() {
      await check();
      return report;
    },
  };
}
