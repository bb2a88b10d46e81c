/*
 * Gets an invite link for a target, writes a translated message around it and opens the share
 * sheet. useInviteLinkMessageConfigGenerator reads the names from the store and gives a function
 * that fetches the link when called. useShareInviteLink calls that function, keeps the loading
 * flag, tracks the event and shares the result.
 */
import { createSelector, weakMapMemoize } from '@reduxjs/toolkit';
import { device } from 'platform/device';
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { shareMessage } from 'shared/components/share';
import { Api } from 'shared/core/backend/api';
import type { Pool } from 'shared/core/domain/pool';
import type { Room } from 'shared/core/domain/room';
import { ZSchemaRemarkableColumns } from 'shared/core/domain/schema/columnTypes';
import type { User } from 'shared/core/domain/user';
import { appsFlyer } from 'shared/core/modules/attribution';
import { type PoolSlice, selectOnePool } from 'shared/core/modules/pool';
import { getExistingRoomRecordField, type RoomSlice, selectPoolByRoomId, selectRoom } from 'shared/core/modules/room';
import { selectUser, type UserSlice } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import { type InvitationTarget, useInviteCollaboratorsTrackingEvent } from './target';

/** Android drops a sheet that comes while the pressed button is still being redrawn. */
const SHARE_SHEET_DELAY_MS = device.operatingSystem === 'android' ? 100 : 0;

/**
 * Under strict null checks a new type of target without a case here doesn't compile, because the
 * function could then end without a return.
 */
export function getInviteLinkForTarget(target: InvitationTarget): Promise<string> {
  switch (target.type) {
    case 'pool':
      return Api.generatePoolInviteLinkForStandard({ poolId: target.poolId });
    case 'room':
      return Api.generateRoomInviteLinkForStandard({ roomId: target.roomId });
    case 'room-external':
      return Api.generateRoomInviteLinkForExternal({ roomId: target.roomId });
  }
}

/**
 * A pool target fills in nothing but the pool, and a sender's id is given only for guests.
 */
type MessageData = { readonly pool?: Pool; readonly room?: Room; readonly user?: User };
type State = PoolSlice & RoomSlice & UserSlice;

/**
 * Equal strings are one key for the cache, while equal objects would be two. So a caller may build
 * its target anew on each render and still get the same selector, whose result keeps its identity
 * until the pool, room or user changes.
 */
const createMessageDataSelector = weakMapMemoize((key: string): ((state: State) => MessageData) => {
  // The source is part of the key too, so targets that differ only there have separate selectors.
  const target: InvitationTarget = JSON.parse(key);
  if (target.type === 'pool') return createSelector([selectOnePool(target.poolId)], (pool) => ({ pool }));
  const { roomId } = target;
  const selectSender = selectUser(target.type === 'room-external' ? target.senderUserId : undefined);
  return createSelector([selectPoolByRoomId(roomId), selectRoom(roomId), selectSender], (pool, room, user) => ({
    pool,
    room,
    user,
  }));
});

/** Targets that say the same share one selector. */
export const selectShareInviteLinkMessageData = (target: InvitationTarget) =>
  createMessageDataSelector(JSON.stringify(target));

/**
 * A room that is absent or has no title gives an empty name, not a failure.
 */
const getRoomName = (room?: Room): string =>
  getExistingRoomRecordField<string>(room?.record.properties, ZSchemaRemarkableColumns.ROOM_TITLE) ?? '';

type InviteLinkMessage = { readonly link: string; readonly title: string; readonly message: string };
/**
 * Undefined means that the names are missing; a link that can't be had makes the promise reject.
 */
export type InviteLinkMessageGenerator = () => Promise<InviteLinkMessage | undefined>;

/**
 * Gives the function that asks for a new link and writes the invitation around it. It answers nothing while the names
 * for it are missing.
 */
export function useInviteLinkMessageConfigGenerator(target: InvitationTarget): InviteLinkMessageGenerator {
  const { t } = useTranslation();
  const { pool, room, user } = useSelector(selectShareInviteLinkMessageData(target));
  // The names are those of the render that made this function, even if the store changes while the
  // link is on its way.
  return async () => {
    const link = await getInviteLinkForTarget(target);
    const roomName = getRoomName(room);
    // A guest's message needs the room and the sender, and can do with an empty pool name. For
    // colleagues it is the pool that must be there.
    if (target.type === 'room-external') {
      if (!room || !user) return undefined;
      return {
        link,
        title: t('shareInviteExternalsToRoom.inviteTitle', { poolName: pool?.name ?? '' }),
        message: t('shareInviteExternalsToRoom.inviteMessage', { username: user.username, roomName, link }),
      };
    }
    if (!pool) return undefined;
    const poolName = pool.name;
    return {
      link,
      title: t('shareInviteCollaborators.inviteMessageTitle', { poolName }),
      message:
        target.type === 'pool'
          ? t('shareInviteCollaborators.inviteToPoolMessage', { poolName, link })
          : t('shareInviteCollaborators.inviteToRoomMessage', { poolName, roomName, link }),
    };
  };
}

/** Tells whether the caller is still on the screen: nobody wants a share sheet over what they went on to. */
function useIsThere(): () => boolean {
  // A ref, because a call that began before the screen closed must read the present value and not
  // that of its own render.
  const isThere = useRef(false);
  useEffect(() => {
    // Set here and not as the initial value: React's Strict Mode runs effect, cleanup and effect
    // again in development, and the flag would otherwise stay false after the first cleanup.
    isThere.current = true;
    return () => {
      isThere.current = false;
    };
  }, []);
  return () => isThere.current;
}

/** Fails when there was no link to be had. */
export function useShareInviteLink(generate: InviteLinkMessageGenerator, target: InvitationTarget) {
  const [isLoadingLink, setLoadingLink] = useState(false);
  const event = useInviteCollaboratorsTrackingEvent('share_link', target);
  const isThere = useIsThere();

  // Resolves once the sheet is scheduled, without waiting for what the user does with it.
  const shareInviteLink = async (): Promise<void> => {
    setLoadingLink(true);
    let invitation: InviteLinkMessage | undefined;
    try {
      invitation = await generate();
    } catch (error) {
      console.error('Cannot make an invite link', error);
      // Lowered before the error goes on to the caller, or the button would stay in its loading
      // state.
      setLoadingLink(false);
      throw error;
    }
    // Asked only now, since the screen may have closed during the wait. An invitation that ends
    // here is not tracked.
    if (!invitation || !isThere()) return setLoadingLink(false);
    trackEvent(event);
    // Not awaited, and a failure is just logged, so attribution can't hold up the sheet.
    appsFlyer.logEvent('send_invitation', { type: 'link' }).catch(console.error);
    const { link: url, title, message } = invitation;
    setTimeout(() => {
      setLoadingLink(false);
      void shareMessage({ message, url, title });
    }, SHARE_SHEET_DELAY_MS);
  };
  return { isLoadingLink, shareInviteLink };
}
