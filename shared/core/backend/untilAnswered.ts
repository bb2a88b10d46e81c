import { identity } from 'platform/identity';
import { wait } from '../runtime/sagaHelpers';
import { HttpError } from './errors';

/** Doubles every time: without any network, where a call fails at once, there are five tries. */
const FIRST_PAUSE_MS = 1_000;
const GIVE_UP_AFTER_MS = 15_000;

/**
 * Makes a call that changes something. A lost answer is no refusal: the back end may have done it all the same.
 *
 * - What may be done twice, such as setting a value, is asked again as it is:
 *   `untilAnswered(() => Api.setUserJob(payload))`
 * - What may not, such as creating something, comes with a second function, which looks whether it was done. It gives
 *   what the call would have answered, or undefined when the back end doesn't have it:
 *   `untilAnswered(() => Api.createOwnWorkspace(payload), () => findOwnWorkspace(payload.name))`
 *
 * What the user may choose again before the answer, such as an emoji, goes through `requestChange` instead.
 *
 * A refusal rejects at once with its `HttpError`. Without an answer it gives up after 15 seconds, though never before
 * the second try: on a network that swallows everything, each try takes the full minute of a call, and it ends after
 * two. It then rejects with the last failure, which `describeFailure` puts into words.
 */
export async function untilAnswered<Result>(
  ask: () => Promise<Result>,
  findDone?: () => Promise<Result | undefined>,
): Promise<Result> {
  const getUserId = () => identity.currentIdentity()?.uid;
  const userId = getUserId();
  const startedAt = performance.now();
  for (let pause = FIRST_PAUSE_MS; ; pause *= 2) {
    const isFirstTry = pause === FIRST_PAUSE_MS;
    try {
      const done = isFirstTry ? undefined : await findDone?.();
      return done ?? (await ask());
    } catch (error) {
      if (!HttpError.isWithoutAnswer(error)) throw error;
      if (!isFirstTry && performance.now() - startedAt >= GIVE_UP_AFTER_MS) throw error;
      await wait(pause);
      // Asked again now, it would be the change of whoever has signed in since.
      if (getUserId() !== userId) throw error;
    }
  }
}
