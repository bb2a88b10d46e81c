/** Long enough for a screen to appear and to ask for what it shows. */
const QUIET_MS = 250;
const LONGEST_WAIT_MS = 10_000;

// All questions share one connection, on which a long answer holds up those after it.
let unanswered = 0;

/** Counts a question until the returned function is called. */
export function noteQuestion(): () => void {
  let isOpen = true;
  unanswered += 1;
  return () => {
    if (isOpen) unanswered -= 1;
    isOpen = false;
  };
}

/** Waits until nobody waits for an answer any more, though not for ever: without network none may come. */
export async function untilOthersAreAnswered(): Promise<void> {
  const end = Date.now() + LONGEST_WAIT_MS;
  do await new Promise((resolve) => setTimeout(resolve, QUIET_MS));
  while (unanswered > 0 && Date.now() < end);
}
