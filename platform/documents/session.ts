import { onAuthStateChanged } from 'firebase/auth';
import { disableNetwork, enableNetwork, type Firestore, initializeFirestore, terminate } from 'firebase/firestore';
import { environment } from '../environment';
import { auth } from '../identity/auth';
import { backEndUrl } from '../internal/backEnd';
import { firebaseApp } from '../internal/firebaseApp';
import { firstScreen } from '../internal/firstScreen';
import { createListeners } from '../internal/listeners';
import { reachability } from '../network';
import { silenceEnds } from '../network/lostRequests';
import { claimCache, createCache } from './cache';
import './comparing';
import { copies } from './copies';
import { forReadingOnly } from './readingOnly';

/** One user's access to the documents: it ends with the user's sign-in, and all its listeners with it. */
type Session = { userId: string | undefined; firestore: Promise<Firestore> };

/** Told before the database closes, which would reach listeners as an error. */
export const sessionEnd = createListeners();

let session: Session | undefined;
let closing: Promise<void> = Promise.resolve();

async function open(userId: string | undefined): Promise<Firestore> {
  // At once: closing may take long, or the page be closed before.
  copies.claim(userId);
  await closing;
  await firstScreen.untilDrawn();
  const { host, protocol } = new URL(backEndUrl);
  const firestore = initializeFirestore(firebaseApp, {
    localCache: forReadingOnly(createCache(userId)),
    // The library's own way to a local back end knows no encrypted address.
    ...(environment.FIREBASE.EMULATOR.ENABLED && { host, ssl: protocol === 'https:' }),
  });
  try {
    await claimCache(firestore, userId);
  } catch (error) {
    session = undefined;
    await terminate(firestore);
    throw error;
  }
  return firestore;
}

function closeUnlessOf(userId: string | undefined): void {
  if (!session || session.userId === userId) return;
  sessionEnd.notify();
  closing = session.firestore.then(terminate).catch((error) => console.error('Documents could not be closed.', error));
  session = undefined;
}

async function getSession(): Promise<Session> {
  await auth.authStateReady();
  const userId = auth.currentUser?.uid;
  closeUnlessOf(userId);
  session ??= { userId, firestore: open(userId) };
  return session;
}

/** From then on copies are those of the user who is signed in at this moment. */
export const untilBegun = async (): Promise<void> => void (await getSession());

/** The database as that user sees it. */
export const getFirestore = async (): Promise<Firestore> => (await getSession()).firestore;

// Not only when the next document is asked for: at the sign-out, what a user no longer may see stops and leaves the device.
onAuthStateChanged(auth, () => {
  getFirestore().catch((error) => console.error('Documents could not be opened.', error));
});

/** When the library last opened its connection. */
let startedAt = performance.now();

/**
 * After failed attempts the library waits up to a minute before the next one. When the back end is back, it is told to
 * start over at once.
 */
export async function startOver(): Promise<void> {
  const firestore = await session?.firestore;
  if (!firestore) return;
  startedAt = performance.now();
  await disableNetwork(firestore);
  await enableNetwork(firestore);
}

let wasReachable = true;
reachability.onReport(({ isInternetReachable = true }) => {
  if (isInternetReachable && !wasReachable) startOver().catch(console.error);
  wasReachable = isInternetReachable;
});
silenceEnds.add((askedAt) => {
  if (startedAt < askedAt) startOver().catch(console.error);
});
