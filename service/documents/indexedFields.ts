/**
 * The field combinations that documents are found by without reading their whole collection; any other query reads all
 * of it. "tags[]" stands for each item of a list, "inPools{:}" for each name in a map and then for what it leads to. An
 * index serves equality on its first fields, then an order or a range on the rest. A changed line is applied to stored
 * documents at the next start.
 */
export const indexedFields: { readonly [collection: string]: readonly string[] } = {
  'flattenedDirectoryTree-1n': ['roomId parentDirectoryId'],
  forms: ['poolId'],
  'mapOverlays-projection-38': ['poolId'],
  'messages-projection-2n': [
    'roomId createdAt',
    'roomId updatedAt',
    'roomId optimisticId',
    'attachment.original.downloadUrl',
  ],
  'miniMediasProjection-1n': ['roomId type createdAt'],
  'modularFolderHistory-1n': ['modularFolderId'],
  'modularFolders-projection-2n': [
    'roomId',
    'roomId schemaId roomSchemaOrder',
    'poolId userIds[]',
    'poolId visibility',
    'schemaId incrementalId',
  ],
  'planning-assignation-details-1n': ['poolId userId', 'roomId timespan.end', 'activityId'],
  'planning-read-resource-1n': ['poolId', 'userId'],
  'poolMemberPreview-1n': ['poolId', 'userId'],
  pools: ['name'],
  reportFiles: ['createdAt'],
  'reportTemplates-projection-36': ['poolId'],
  'roomCard-1n': ['poolId userId pinned lastEventAt', 'roomId'],
  rooms: ['poolId type', 'poolId visibleFor[] lastEventAt', 'visibleFor[]'],
  schemaTemplates: ['poolId'],
  schemaViews: ['poolId'],
  'schemas-projection-48': ['poolId'],
  userPoolsProjection: ['userId', 'poolId'],
  userRooms: ['userId poolId lastEventAt roomId', 'roomId userId', 'roomId isArchived'],
  userUnreadPools: ['userId'],
  users: ['inPools{:}'],
  visitors: ['userId', 'roomId'],
  workflows: ['poolId'],
};
