import { IdentityError } from './identityError';

/** What ends the waiting for each step of a sign-in that is under way. */
const steps = new Set<() => void>();
/** What takes back all that was made, until somebody is in. */
let undos: (() => void)[] = [];

/**
 * Waits for a step of a sign-in, unless the sign-in is given up. What comes of the step then counts for nothing, and is
 * undone where it can be.
 */
export function unlessGivenUp<Result>(step: Promise<Result>, undo?: (result: Result) => void): Promise<Result> {
  return new Promise((resolve, reject) => {
    let isGivenUp = false;
    const end = () => {
      isGivenUp = true;
      reject(new IdentityError('cancelled', 'The sign-in was given up.'));
    };
    steps.add(end);
    const finish = (result: Result) => {
      if (isGivenUp) undo?.(result);
      else if (undo) undos.push(() => undo(result));
      resolve(result);
    };
    step.then(finish, reject).finally(() => steps.delete(end));
  });
}

export function giveUpSignIns(): void {
  for (const end of steps) end();
  for (const undo of undos) undo();
  undos = [];
}

/** Somebody is in, and the account stays. */
export function completeSignIn(): void {
  undos = [];
}
