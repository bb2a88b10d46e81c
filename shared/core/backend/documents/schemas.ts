/*
 * Reads the schemas of a pool, a room or the library from the database and hands them on as domain
 * objects. Each subscription gives onSnapshotQuery or onSnapshotDoc a label and what to watch, and
 * runs what arrives through a normaliser before the callback sees it. The caller gets back
 * whatever those two return. One method is no subscription: it reads the device's cache once and
 * resolves with what it finds. No state is kept here, so the methods can be called in any order.
 */
import type { SchemaTemplate } from '../../domain/record/templates';
import type { LibrarySchema, SchemaLibraryTag } from '../../domain/schema/library';
import type { ReportTemplate } from '../../domain/schema/reportTemplate';
import type { RoomSchemaVisibility, Schema, SchemaView, Workflow } from '../../domain/schema/types';
import { errorReporting } from '../../runtime/errorReporting';
import { nullId } from '../../runtime/helpers';
import { normalizeLibrarySchema, normalizeSchemaLibraryTags } from '../normalisers/library';
import {
  normalizeRoomSchemaVisibility,
  normalizeSchemas,
  normalizeSchemaViews,
  normalizeWorkflows,
} from '../normalisers/schemas';
import { normalizeSchemaTemplates, normalizeTemplates } from '../normalisers/templates';
import { getFirestoreCollection, readQuery, where, withIds } from './database';
import { onSnapshotDoc, onSnapshotQuery, whenExists } from './onSnapshot';

/**
 * Three of the methods read the collection 'schemas-projection-48' through normalizeSchemas: the
 * live list, the kept list and the room schema. Its name has to change in all three together, or
 * the kept schemas would come from another collection than the live ones that follow them.
 */
export const schemaDocuments = {
  /** All forms of the workspace may take long to arrive: other lists come first. Those on the device may not be all. */
  subscribeToSchemas: (poolId: string, callback: (schemas: Schema[], isWhole: boolean) => void) =>
    onSnapshotQuery(
      'subscribeToSchemas',
      { ...where('schemas-projection-48', { poolId }), isPatient: true },
      ({ docs, metadata }) => callback(normalizeSchemas(docs), !metadata.fromCache),
    ),

  /** Those of the workspace's forms that the device knows. */
  async getKeptSchemas(poolId: string): Promise<Schema[]> {
    // The await has to stay inside the try: a promise returned as it is would carry a failed read
    // past the catch to the caller. An error thrown by the normaliser ends in the catch as well.
    try {
      const { docs } = await readQuery(where('schemas-projection-48', { poolId }), 'cache');
      return normalizeSchemas(docs);
    } catch (error) {
      // The caller gets an empty list both after a failure and when nothing is kept, so this
      // report is what tells the two apart.
      errorReporting.reportError(error, `get kept schemas where poolId==${poolId}`);
      return [];
    }
  },

  /** The one schema that the rooms of the pool are read by. */
  subscribeToRoomSchema: (poolId: string, callback: (schemas: Schema[]) => void) =>
    onSnapshotQuery(
      'subscribeToRoomSchema',
      { ...where('schemas-projection-48', { poolId, collection: 'room' }), isForFirstScreen: true },
      ({ docs }) => callback(normalizeSchemas(docs)),
    ),

  /** How records' reports look. */
  subscribeToTemplates: (poolId: string, callback: (templates: ReportTemplate[]) => void) =>
    onSnapshotQuery(
      'subscribeToTemplates',
      { ...where('reportTemplates-projection-36', { poolId }), isPatient: true },
      ({ docs }) => callback(normalizeTemplates(docs)),
    ),

  /** Sets of records to create in one go. */
  subscribeToSchemaTemplates: (poolId: string, callback: (templates: SchemaTemplate[]) => void) =>
    onSnapshotQuery(
      'subscribeToSchemaTemplates',
      where('schemaTemplates', { poolId }),
      ({ docs, metadata }) => {
        // Without network, a workspace whose sets the device hasn't kept looks like one without any.
        if (docs.length > 0 || !metadata.fromCache) callback(normalizeSchemaTemplates(docs));
      },
      undefined,
      true,
    ),

  // Snapshots are passed on without a look at metadata.fromCache, unlike those of
  // subscribeToSchemaTemplates. An empty list is therefore no proof by itself that the pool has no
  // workflows.
  subscribeToWorkflows: (poolId: string, callback: (workflows: Workflow[]) => void) =>
    onSnapshotQuery('subscribeToWorkflows', where('workflows', { poolId }), ({ docs }) =>
      callback(normalizeWorkflows(docs)),
    ),

  // A snapshot holds the full result of the query and not just what changed, so the caller should
  // replace its list of views rather than add to it.
  subscribeToSchemaViews: (poolId: string, callback: (views: SchemaView[]) => void) =>
    onSnapshotQuery('subscribeToSchemaViews', where('schemaViews', { poolId }), ({ docs }) =>
      callback(normalizeSchemaViews(docs)),
    ),

  // The room id serves as the document's id and goes to the normaliser beside the data, because
  // the data of a Firestore document doesn't include the document's own id. In the label it tells
  // the subscriptions of several rooms apart.
  subscribeToRoomSchemaVisibility: (roomId: string, callback: (visibility: RoomSchemaVisibility) => void) =>
    onSnapshotDoc(
      `subscribeToRoomSchemaVisibility ${roomId}`,
      { collection: 'roomSchemaVisibilities-projection-41', id: roomId },
      whenExists((data) => callback(normalizeRoomSchemaVisibility(roomId, data))),
    ),

  // Watches the collection without a condition, so the schemas aren't narrowed by companyId.
  // subscribeToLibrarySchemas reads the same collection, but for a company 'c1' it asks for the
  // companyId values nullId and 'c1', and without a company for nullId alone.
  subscribeToSuperadminLibrarySchemas: (callback: (schemas: LibrarySchema[]) => void) =>
    onSnapshotQuery(
      'subscribeToSuperadminLibrarySchemas',
      getFirestoreCollection('librarySchemas-projection-3n'),
      ({ docs }) => callback(normalizeLibrarySchema(docs)),
    ),

  /** What every company may use, and the company's own. */
  subscribeToLibrarySchemas: (companyId: string | undefined, callback: (schemas: LibrarySchema[]) => void) =>
    onSnapshotQuery(
      'subscribeToLibrarySchemas',
      where(
        'librarySchemas-projection-3n',
        {},
        { field: 'companyId', operator: 'in', value: companyId ? [nullId, companyId] : [nullId] },
      ),
      ({ docs }) => callback(normalizeLibrarySchema(docs)),
    ),

  // No pool or company narrows the tags. The documents pass through withIds first, whereas the
  // other normalisers here get them straight from the snapshot.
  subscribeToSchemaLibraryTags: (callback: (tags: SchemaLibraryTag[]) => void) =>
    onSnapshotQuery(
      'subscribeToSchemaLibraryTags',
      getFirestoreCollection('schemaLibraryTags-projection-1n'),
      ({ docs }) => callback(normalizeSchemaLibraryTags(withIds(docs))),
    ),
};
