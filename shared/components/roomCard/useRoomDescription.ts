import type { TFunction } from 'i18next';
import { useTranslation } from 'react-i18next';
import type { LastMessage } from 'shared/core/domain/room';
import { COMING_USERNAME, getUsername } from 'shared/core/domain/username';
import type { RoomCard } from 'shared/core/modules/roomCard';

type Named = { username?: string } | undefined;

function describeMessage({ type, text = '' }: Partial<LastMessage>, name: string, t: TFunction): string {
  // On a slow start the words are there before the names, and say enough by themselves.
  const who = name === COMING_USERNAME ? '' : `${name}: `;
  switch (type) {
    case 'document':
      return `📃 ${name} ${t('sentDocument')}`;
    case 'image':
      return `📷 ${name} ${t('sentPhoto')}`;
    case 'video':
      return `🎥 ${name} ${t('sentVideo')}`;
    case 'audio':
      return `${who}🎤 ${text}`;
    default:
      return `${who}${text}`;
  }
}

/** What has happened last in a room, in a line. */
export function useRoomDescription(roomCard: RoomCard | undefined, creator: Named, lastSender: Named) {
  const { t } = useTranslation();
  if (!roomCard) return undefined;
  const { lastMessageInfo, isEveryoneRoom, title } = roomCard;
  if (lastMessageInfo) return describeMessage(lastMessageInfo, getUsername(lastSender), t);
  if (isEveryoneRoom) return t('everyoneRoomFirstMessagePreview');
  return `✍️ ${creator?.username ?? ''} ${t('createdTheTicket')} ${title}`;
}
