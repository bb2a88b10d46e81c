/*
 * Collects from the store what a room's row needs besides its card: the creator, the name of the
 * last sender, the pill columns and whether a message was refused. From these it settles the line
 * of description and hands everything on to RoomCardWrapper, with the press handlers untouched.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { selectHasRefusedMessage } from 'shared/core/modules/offlineMessage';
import type { RoomCard } from 'shared/core/modules/roomCard';
import { selectRoomSchemaPillColumns } from 'shared/core/modules/schema';
import { selectUser, selectUsername } from 'shared/core/modules/user';
import type { RoomCardHandlers } from './RoomCard';
import { RoomCardWrapper } from './RoomCardWrapper';
import { useRoomDescription } from './useRoomDescription';

type RoomCardConnectorProps = RoomCardHandlers & { roomCard: RoomCard; disabled?: boolean };

/** Gives a row of the home list what the store knows beside its card. */
export const RoomCardConnector = memo(function RoomCardConnector(props: RoomCardConnectorProps) {
  const { t } = useTranslation();
  const { poolId, roomId, roomCreatedBy, lastMessageInfo } = props.roomCard;
  const creator = useSelector(selectUser(roomCreatedBy));
  // A room may have no last message; the selector is then asked with undefined, since hooks can't
  // be skipped.
  const lastSender = { username: useSelector(selectUsername(lastMessageInfo?.senderId)) };
  const pillColumns = useSelector(selectRoomSchemaPillColumns(poolId));
  // Worked out even when the warning below takes its place, because a hook has to run on every
  // render.
  const lastEvent = useRoomDescription(props.roomCard, creator, lastSender);
  // Whoever left the room in the meantime would not hear of it otherwise.
  const hasRefusedMessage = useSelector(selectHasRefusedMessage(roomId));
  // A refused message hides the last event for as long as the store reports it.
  const description = hasRefusedMessage ? `⚠️ ${t('messageSendingErrorTitle')}` : lastEvent;
  return <RoomCardWrapper {...props} description={description} pillColumns={pillColumns} />;
});
