import { identity } from 'platform/identity';
import { reachability } from 'platform/network';
import { HttpError } from './errors';
import { untilAnswered } from './untilAnswered';

/** Answers whether there was no network, once there is one. */
async function waitForNetwork(): Promise<boolean> {
  if ((await reachability.read()).isInternetReachable !== false) return false;
  let stopListening = () => {};
  await new Promise<void>((resolve) => {
    stopListening = reachability.onReport(({ isInternetReachable }) => isInternetReachable && resolve());
  });
  stopListening();
  return true;
}

/**
 * As `untilAnswered`, for what nobody would do again: without any network it waits for one, for as long as the app runs.
 * Whoever corrects a text in a basement and puts the phone away would never see that it had failed.
 */
export async function untilReached<Result>(
  ask: () => Promise<Result>,
  findDone?: () => Promise<Result | undefined>,
): Promise<Result> {
  const getUserId = () => identity.currentIdentity()?.uid;
  const userId = getUserId();
  for (let done: Result | undefined; ; done = await findDone?.()) {
    if (done !== undefined) return done;
    try {
      return await untilAnswered(ask, findDone);
    } catch (error) {
      if (!HttpError.isWithoutAnswer(error) || !(await waitForNetwork()) || getUserId() !== userId) throw error;
    }
  }
}
