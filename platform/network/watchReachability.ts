import { backEndUrl } from '../internal/backEnd';
import { brokenConnections } from '../internal/brokenConnections';
import { fetchWithin } from '../internal/fetchWithin';
import { createListeners } from '../internal/listeners';
import type { Reachability, ReachabilityReport } from './contract';

const answerLimitMs = 8_000;
/** A loss usually shows itself by a connection that breaks, so that asking is only for networks that fall silent. */
const pauseWhileReachableMs = 20_000;
const pauseWhileLostMs = 3_000;

async function askBackEnd(): Promise<boolean> {
  try {
    const response = await fetchWithin(answerLimitMs, `${backEndUrl}/reachable`, { cache: 'no-store' });
    // A hotel's sign-in page answers everything too.
    return response.status === 204;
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
  let latestQuestion: Promise<boolean> | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function update(change: ReachabilityReport): void {
    const previous = report;
    report = { ...report, ...change };
    const isNews =
      report.isInternetReachable !== previous.isInternetReachable ||
      report.cellularGeneration !== previous.cellularGeneration;
    if (isNews && report.isInternetReachable !== undefined) listeners.notify(report);
  }

  /** An answer counts only while no newer question was asked: the connection may have changed since. */
  async function check(): Promise<boolean> {
    const question = askBackEnd();
    latestQuestion = question;
    const isInternetReachable = await question;
    if (latestQuestion === question) {
      clearTimeout(timer);
      timer = setTimeout(check, isInternetReachable ? pauseWhileReachableMs : pauseWhileLostMs);
      update({ isInternetReachable });
    }
    return isInternetReachable;
  }

  onChange((cellularGeneration) => {
    update({ cellularGeneration });
    void check();
  });
  brokenConnections.add(() => void check());
  void check();

  return {
    onReport(listener) {
      const remove = listeners.add(listener);
      if (report.isInternetReachable !== undefined) listener(report);
      return remove;
    },
    read: async () => ({ ...report, isInternetReachable: await check() }),
  };
}
