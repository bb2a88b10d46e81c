/*
 * Runs the live documents on a loopback HTTP server and hands out Firestore clients that reach it
 * through the SDK's emulator mode. The name given to a client travels as its bearer token, and the
 * server takes it back as the user id. The service, its clients and the caller share the document
 * store and the set of signed-out names, so a change to either shows in later calls.
 */
import { randomUUID } from 'node:crypto';
import { deleteApp, type FirebaseApp, initializeApp } from 'firebase/app';
import {
  connectFirestoreEmulator,
  type Firestore,
  type FirestoreSettings,
  initializeFirestore,
} from 'firebase/firestore';
import { openDatabase } from '../../database';
import { unauthenticated } from '../../http/refusal';
import { startHttpServer } from '../../http/server';
import { createLiveDocuments } from '../live';
import { createDocumentStore, type SearchableStore } from '../store';
import type { ReadAccess } from '../types';

/**
 * The outlook is constant and no change names anybody, so access stays the same throughout.
 */
export const everythingReadable: ReadAccess = {
  mayListen: () => true,
  mayListenToAll: () => true,
  mayRead: () => true,
  viewOf: (_, document) => document,
  outlookOf: () => '',
  whoseAccessChanged: () => [],
};

/** The live documents on a port of their own, for clients whose token is simply their name. */
export async function startLiveService({
  access = everythingReadable,
  documents = createDocumentStore(openDatabase(':memory:')),
  keepAliveMs,
}: {
  access?: ReadAccess;
  documents?: SearchableStore;
  keepAliveMs?: number;
} = {}) {
  const signedOut = new Set<string>();
  const identity = {
    verify(authorization: string | undefined) {
      if (authorization === undefined) return undefined;
      const userId = authorization.replace('Bearer ', '');
      if (signedOut.has(userId)) throw unauthenticated();
      return { userId };
    },
  };
  const apps: FirebaseApp[] = [];
  const server = await startHttpServer({ host: '127.0.0.1', port: 0 }, () => ({
    areas: [createLiveDocuments({ documents, identity, access, keepAliveMs })],
  }));

  return {
    url: server.url,
    documents,
    /** People whose token is no longer, or never was, good. */
    signedOut,
    createClient(userId?: string, settings: FirestoreSettings = {}, url = server.url): Firestore {
      // A random name gives each client an app of its own, since Firebase identifies apps by name.
      const app = initializeApp({ apiKey: 'local', projectId: 'local' }, randomUUID());
      apps.push(app);
      const firestore = initializeFirestore(app, settings);
      const { hostname, port } = new URL(url);
      connectFirestoreEmulator(firestore, hostname, Number(port), { mockUserToken: userId });
      return firestore;
    },
    async close() {
      // Clients go first, so that none is still connected when the server closes.
      await Promise.all(apps.map(deleteApp));
      await server.close();
    },
  };
}
