import type { Coordinates } from 'shared/core/runtime/helpers';

/** Where a map was opened from, which says what it shows. */
export type MapContext =
  | { location: 'Home' }
  | { location: 'Conversation'; roomId: string; initialCenter?: Coordinates }
  | { location: 'PhotoGallery'; roomId: string }
  | { location: 'ModularFolders'; roomId: string; schemaId: string }
  | { location: 'ModularFolderDetails'; roomId: string; schemaId: string; folderId: string };
