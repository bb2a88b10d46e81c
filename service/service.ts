/*
 * Puts the whole service together and runs it until it is closed. startService opens the database
 * and the own door, then starts the HTTP server, which calls assemble with its URL to build the
 * stores and the areas that answer requests. Once the server is up, slow work begins in the
 * background on the same stores and the same budgets. The returned service exposes those stores,
 * and its close ends everything in an order that keeps the database open until last.
 */
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { createReadAccess } from './access';
import { createCallables } from './callables';
import { takeOutDeletedUsers } from './callables/accountDeletion';
import { createCallableArea } from './callables/area';
import { notifyMembers } from './callables/messages/notifications';
import { mailReports } from './callables/reports/byMail';
import { emptyDeletedRooms } from './callables/rooms/deletion';
import { createConsole } from './console';
import { type Database, openDatabase } from './database';
import { indexWordsInTurns } from './documents/indexWordsInTurns';
import { createLiveDocuments } from './documents/live';
import { createDocumentStore } from './documents/store';
import { typedDocuments } from './documents/typedDocuments';
import type { DocumentStore } from './documents/types';
import { createFileStore } from './files';
import type { FileStore } from './files/types';
import { convertFilms } from './films';
import { createAppFiles } from './http/appFiles';
import { isLoopbackAddress } from './http/loopback';
import { openOwnDoor } from './http/ownDoor';
import { reachable } from './http/reachable';
import { startHttpServer } from './http/server';
import type { Area } from './http/types';
import { createIdentity } from './identity';
import type { Identity } from './identity/types';
import { createImageProxy } from './images';
import { type Budgets, createBudgets } from './limits';
import { createMaps, type Maps } from './maps';
import { createOutsideWorld } from './outside';
import type { OutsideWorld } from './outside/types';
import { tellMembersInTurns } from './projections/memberTurns';
import { showRoomToMembers } from './projections/roomCards';
import { showRoomsToContentsInTurns } from './projections/roomContents';
import type { ServiceSettings } from './settings';

export type Service = {
  readonly url: string;
  readonly documents: DocumentStore;
  readonly identity: Identity;
  readonly files: FileStore;
  readonly outside: OutsideWorld;
  readonly maps: Maps;
  /** The page that shows what was sent to the outside world, sign-in codes included. */
  readonly consoleUrl?: string;
  /**
   * Of the type that fillSampleWorkspace accepts, so a caller can make its writes one unit.
   */
  readonly transaction: Database['transaction'];
  /** Lets the requests under way end. */
  close(): Promise<void>;
};

/** Does bit by bit what would hold up everybody. */
function workInTurns(
  { files, outside, ...stores }: Pick<Service, 'documents' | 'files' | 'outside'>,
  { transaction }: Database,
  budgets: Budgets,
) {
  // The jobs below share this typed view; indexing words alone works on the plain store.
  const documents = typedDocuments(stores.documents);
  // Each call starts a job and returns the function that ends it. Room cards and notifications for
  // members go through the same helper, which is told the name of the list to work through and
  // what to do for a group of users.
  const ends = [
    tellMembersInTurns(documents, transaction, 'outdatedRooms', ({ roomId }, userIds) =>
      showRoomToMembers(documents, roomId, userIds),
    ),
    tellMembersInTurns(documents, transaction, 'unannouncedMessages', (message, userIds) =>
      notifyMembers({ documents, outside }, message, userIds),
    ),
    showRoomsToContentsInTurns(documents, transaction),
    emptyDeletedRooms({ documents, files }, transaction),
    takeOutDeletedUsers({ documents }, transaction),
    convertFilms({ documents, files }, transaction),
    mailReports({ documents, files, outside, budgets }, transaction),
    indexWordsInTurns(stores.documents),
  ];
  return () => {
    for (const end of ends) end();
  };
}

/** The whole back end in this process, on one address. */
export async function startService(settings: ServiceSettings): Promise<Service> {
  const { host, port, dataFolder, appFolder, versionLimits = {} } = settings;
  // Nobody else on this machine has any business with people's messages and keys.
  mkdirSync(dataFolder, { recursive: true, mode: 0o700 });
  const database = openDatabase(join(dataFolder, 'zelfor.db'));
  const ownDoor = await openOwnDoor();
  // One set of budgets for the whole process: requests, maps, outside messages and mailed reports
  // all draw on it.
  const budgets = createBudgets();

  // Called by the server with its URL, because stores need an address to write into links.
  // Whatever is built here therefore cannot exist before the server has one.
  function assemble(url: string) {
    // A configured public URL takes precedence in links, for instance when the service is reached
    // under another name than the one it listens on.
    const publicUrl = settings.publicUrl ?? url;
    const documents = createDocumentStore(database);
    // They need each other: identity sends codes out, and the outside asks whose notifications somebody may have.
    const outside = createOutsideWorld({
      database,
      budgets,
      // The arrow function puts off the use of identity until somebody has to be verified. Passing
      // identity.verify directly would fail, as the constant is not yet initialised at this point.
      verify: (authorization) => identity.verify(authorization),
    });
    // The written type is needed because identity and outside refer to each other, which leaves
    // TypeScript unable to infer it.
    const identity: ReturnType<typeof createIdentity> = createIdentity({ database, outside, budgets, publicUrl });
    const files = createFileStore({ folder: join(dataFolder, 'files'), database, publicUrl });
    const access = createReadAccess(documents);
    const maps = createMaps(settings.maps ?? {}, budgets);
    const services = { documents, identity, files, outside, maps };
    // Areas that depend on settings or on the address are pushed after this list.
    const areas: Area[] = [
      reachable,
      createCallableArea({ callables: createCallables({ publicUrl, versionLimits }), database, budgets, ...services }),
      createLiveDocuments({ documents, identity, access, budgets }),
      ...identity.areas,
      ownDoor.add(identity.providerPage),
      ...files.areas,
      createImageProxy({ files, folder: join(dataFolder, 'images') }),
      ...outside.areas,
      ...maps.areas,
    ];
    // The console shows sign-in codes, so it exists only while the service listens on a loopback
    // address. The check looks at the server's own URL, not at the public one.
    const console = isLoopbackAddress(url) ? createConsole({ documents, outside, identity }) : undefined;
    if (console) areas.push(ownDoor.add(console));
    if (appFolder) areas.push(createAppFiles(appFolder));
    // Stays undefined where there is no console, and the service then has no consoleUrl.
    return { areas, services, consoleUrl: console && url + console.path };
  }

  try {
    const { url, close, services, consoleUrl } = await startHttpServer({ host, port }, assemble);
    // Starts after the server, since the stores it works on are created while the server starts.
    const endTurns = workInTurns(services, database, budgets);
    return {
      url,
      ...services,
      consoleUrl,
      transaction: database.transaction,
      async close() {
        // Requests, the own door and maps end first, side by side, while the stores can still
        // serve them.
        await Promise.all([close(), ownDoor.close(), services.maps.close()]);
        // The background work must stop before the database closes, because its jobs read and
        // write there.
        endTurns();
        database.close();
      },
    };
  } catch (error) {
    // If the start fails, for example because the port is taken, the door and the database are
    // already open and nobody else holds them. They are closed before the error goes on to the
    // caller.
    await ownDoor.close();
    database.close();
    throw error;
  }
}
