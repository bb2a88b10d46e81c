/*
 * Turns the place a map is opened from into an analytics event, with ids from the context and
 * names from the caller.
 */
import type { TrackedEvent } from 'shared/core/runtime/analytics';
import type { MapContext } from './types';

type Names = { roomTitle?: string; schemaName?: string; modularFolderTitle: string };

/** What the press on a map's button is reported as. */
export function getEvent(context: MapContext, { roomTitle, schemaName = '', modularFolderTitle }: Names): TrackedEvent {
  // Home has no roomId, so it has to return before the room's fields are read; from here on the
  // type has one.
  if (context.location === 'Home') return { eventName: 'Click On Conversation List Map Button' };
  const eventName = 'Click On Conversation Map Button';
  const room = { room_id: context.roomId, room_name: roomTitle };
  // Every location that is left has a case that returns, so none falls through.
  switch (context.location) {
    case 'Conversation':
      return { eventName, ...room, source: 'folder' };
    case 'PhotoGallery':
      return { eventName, ...room, source: 'photo_gallery' };
    case 'ModularFolders':
      return { eventName, ...room, source: 'record_list', schema_id: context.schemaId, schema_name: schemaName };
    case 'ModularFolderDetails':
      return {
        eventName: 'Click On Record Map Button',
        ...room,
        schema_id: context.schemaId,
        schema_name: schemaName,
        record_id: context.folderId,
        record_name: modularFolderTitle,
      };
  }
}
