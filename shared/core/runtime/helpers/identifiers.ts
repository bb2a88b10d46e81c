/** Stands for "none" where an id is required: the top directory, an empty message window, a status not set. */
export const nullId = '00000000000000000000';

/** The cache key of memoised selector factories with several arguments. */
export const lodashKeyResolver = (...args: unknown[]): string => JSON.stringify(args);

const emptyArray: readonly never[] = Object.freeze([]);

/** Always the same list: a selector that answers it again changes nothing for its components. */
export const getEmptyArray = (): readonly never[] => emptyArray;

/** Where photos and files are gathered before they are sent, and where they go then. */
export type MediaSenderContext =
  | { type: 'room'; roomId: string; answerTo?: string }
  | { type: 'shareExtension'; roomId: string; optimisticId: string }
  | { type: 'share'; previousRoomId: string; roomId: string }
  | {
      type: 'modularFolder';
      roomId: string;
      schemaId: string;
      modularFolderId: string;
      columnKey: string;
      isPhotoQualityHD: boolean;
    }
  | { type: 'directory'; roomId: string; directoryId: string; loaderId: string; source: 'camera' | 'file' };

/**
 * Keeps the files gathered for a folder, for a record's column, for sharing into another room, or by another app, apart
 * from a room's own: these may still wait in the camera.
 */
export function generateContextId(context: MediaSenderContext): string {
  switch (context.type) {
    case 'share':
      return `${context.previousRoomId}-${context.roomId}`;
    case 'shareExtension':
      return `${context.roomId}-${context.optimisticId}`;
    case 'modularFolder':
      return `${context.modularFolderId}-${context.columnKey}`;
    case 'directory':
      return `${context.roomId}-${context.directoryId}`;
    case 'room':
      return context.roomId;
  }
}

type TranslatedColumn = { type: string; mode?: string };

/** Texts about a record's column come in variants: one for each kind of attachment column, one for all others. */
export function getModularTranslationKey(key: string, column?: TranslatedColumn): string {
  const group = column?.type === 'attachment' ? `attachment_${column.mode}` : 'default';
  return `modular_${group}.${key}`;
}

/** As many as one query may name. */
const QUERY_SIZE = 10;

export const toChunks = (ids: readonly string[], size = QUERY_SIZE): string[][] =>
  Array.from({ length: Math.ceil(ids.length / size) }, (_, at) => ids.slice(at * size, (at + 1) * size));
