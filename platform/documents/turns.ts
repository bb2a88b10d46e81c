/** Long enough for a screen to appear and to ask for what it shows. */
const QUIET_MS = 250;
const LONGEST_WAIT_MS = 10_000;

// All questions share one connection, on which a long answer holds up those after it.
let unanswered = 0;
let answeredAt = 0;

/** Counts a question until the returned function is called. */
export function noteQuestion(): () => void {
  let isOpen = true;
  unanswered += 1;
  return () => {
    if (!isOpen) return;
    isOpen = false;
    unanswered -= 1;
    answeredAt = performance.now();
  };
}

/**
 * Waits until nobody has waited for an answer for a while: one answer often leads to the next question. Not for ever,
 * though, since without network none may come. Answers whether all have got theirs.
 */
export async function untilOthersAreAnswered(): Promise<boolean> {
  const end = performance.now() + LONGEST_WAIT_MS;
  const isQuiet = () => unanswered === 0 && performance.now() - answeredAt >= QUIET_MS;
  do await new Promise((resolve) => setTimeout(resolve, QUIET_MS));
  while (!isQuiet() && performance.now() < end);
  return isQuiet();
}
