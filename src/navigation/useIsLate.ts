import { useDebounce } from 'shared/uiKit/hooks';

/** A spinner, or the busy screen of a sign-in, says enough for so long. Then it would seem to have failed. */
const PATIENCE_MS = 2000;

/** Whether something has been awaited for so long that people should read why. */
export function useIsLate(isAwaited: boolean): boolean {
  return useDebounce(isAwaited, PATIENCE_MS) && isAwaited;
}
