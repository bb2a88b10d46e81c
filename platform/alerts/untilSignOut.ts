import { identity } from '../identity';

/** Calls `end` as soon as whoever is signed in now no longer is. Gives the function that stops waiting for it. */
export function untilSignOut(end: () => void): () => void {
  const userId = identity.currentIdentity()?.uid;
  return identity.onIdentityChange((user) => {
    if (user?.uid !== userId) end();
  });
}
