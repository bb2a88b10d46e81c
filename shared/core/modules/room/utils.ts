import type { MiniImage, MiniMedia } from '../../domain/miniMedia';
import type { ModularRecordProperties } from '../../domain/record/types';
import { getUserPoolRole, isAtLeastPoolStandard, UserPoolRole } from '../../domain/roles';
import type { NotificationFilter, Room, RoomNotificationFilter, UserRoom } from '../../domain/room';
import { ZSchemaUtils } from '../../domain/schema';
import { ZSchemaRemarkableColumns } from '../../domain/schema/columnTypes';
import type { RoomSchema, Schema } from '../../domain/schema/types';
import { i18n } from '../../localisation';
import type { Users } from '../user/types';

type Properties = Readonly<ModularRecordProperties>;

/** The value under that key, whatever the type of its column. Without any properties not even the fallback. */
export const getExistingRoomRecordField = <Value>(
  properties: Properties | undefined,
  key: string,
  fallback?: Value,
): Value | undefined => properties && ((properties[key]?.value as Value | null | undefined) ?? fallback);

/** The option that a new room begins with. */
export function getTemporaryRoomDefaultStatus(schema: Schema | undefined): string | undefined {
  if (!schema || !ensureAccessToRoomSchemaColumns(schema)) return undefined;
  const column = ZSchemaUtils.findColumn(schema.rootSection, ZSchemaRemarkableColumns.ROOM_STATUS, 'selectSingle');
  if (!column) return '';
  if ('IN_PROGRESS' in column.options) return 'IN_PROGRESS';
  return ZSchemaUtils.orderOptions(column)[0]?.[0];
}

export const ensureAccessToRoomSchemaColumns = (schema: Schema): schema is RoomSchema => schema.collection === 'room';

const getEffectiveFilter = (roomFilter: RoomNotificationFilter, poolFilter: NotificationFilter) =>
  roomFilter === 'inherit' ? poolFilter : roomFilter;

export const isConversationMuted = (poolFilter: NotificationFilter, roomFilter: RoomNotificationFilter): boolean =>
  getEffectiveFilter(roomFilter, poolFilter) === 'only_mentions';

export const getNotificationDescription = (
  t: (key: string) => string,
  roomFilter: RoomNotificationFilter,
  poolFilter: NotificationFilter,
): string =>
  t(
    getEffectiveFilter(roomFilter, poolFilter) === 'all'
      ? 'notifications.briefOptions.all'
      : 'notifications.briefOptions.onlyMentions',
  );

export const roomArchivedStatus = (
  room?: Pick<Room, 'isArchivedForAll'>,
  userRoom?: Pick<UserRoom, 'isArchived'>,
): boolean => Boolean(userRoom ? userRoom.isArchived : room?.isArchivedForAll);

/** How analytics tell a real conversation from one that came with the demonstration. */
export const getRoomTrackingType = (room?: Pick<Room, 'isClonedFromDemo'>): 'clonedFromDemo' | 'default' =>
  room?.isClonedFromDemo ? 'clonedFromDemo' : 'default';

const sharepointErrorKeys = new Map([
  ['unauthorized', 'sharepointErrorUnauthorized'],
  ['invalid url', 'sharepointErrorInvalidUrl'],
]);

export const getSharepointErrorMessage = (error: unknown): string =>
  i18n.t(sharepointErrorKeys.get((error as Error | undefined)?.message ?? '') ?? 'internalError');

/** Loader of a room that could not be opened. */
export const getSubscribeToRoomLoaderId = (roomId: string): string => `subscribeToRoomLoaderId-${roomId}`;

/** Loader of a room that this phone has the back end delete. */
export const getRoomDeletionLoaderId = (roomId: string): string => `deleteRoom-${roomId}`;

/** Whether somebody in the room is no colleague. Of members whom the store doesn't know nothing is said. */
export function hasRoomExternalMembers(room: Room | undefined, users: Users): boolean {
  if (!room) return false;
  return Object.keys(room.members).some((userId) => {
    const role = getUserPoolRole(users[userId], room.poolId);
    return role !== UserPoolRole.OUTSIDER && !isAtLeastPoolStandard(role);
  });
}

export const isMiniMedia = (item: object): item is MiniMedia => 'isMiniMedia' in item;

export const onlyMiniMediaOfType = <Type extends MiniMedia['type']>(
  medias: readonly MiniMedia[],
  types: readonly Type[],
) => medias.filter((media): media is Extract<MiniMedia, { type: Type }> => types.some((type) => type === media.type));

type GeolocatedMiniImage = MiniImage & Required<Pick<MiniImage, 'geolocation'>>;

export const miniImageHasGeolocation = (media: MiniImage): media is GeolocatedMiniImage => Boolean(media.geolocation);

export const getGeolocatedMiniMedias = (medias: readonly MiniMedia[]): GeolocatedMiniImage[] =>
  onlyMiniMediaOfType(medias, ['image']).filter(miniImageHasGeolocation);

/** What the map makes its markers from. */
export const formatGeolocatedMiniMedias = (medias: readonly GeolocatedMiniImage[]) =>
  medias.map((media) => ({ ref: media, id: media.id, geolocation: media.geolocation }));
