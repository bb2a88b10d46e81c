/*
 * Makes the rows that moderate a message, remove it, or download and cancel one that isn't
 * persisted yet. The last two hooks split on `isPersisted`, so a message never gets rows from
 * both. Both of their trash rows call what `useRemoveMessage` returns, while moderation merely
 * opens a sheet that the caller owns.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { shareFile } from 'shared/components/share';
import type { UserMessage } from 'shared/core/domain/message';
import { MessageHelper, utils } from 'shared/core/modules/message';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectCurrentUserAccountOwner, selectCurrentUserIsSuperadmin } from 'shared/core/modules/user';
import { useRemoveMessage } from '../../useRemoveMessage';
import { trackOption } from './trackOption';
import type { MessageMenuItem, MessageMenuItems } from './types';

export function useModerationMenuItems(
  roomId: string,
  message: UserMessage,
  openModerationSheet: () => void,
): MessageMenuItems {
  const { t } = useTranslation();
  return useMemo(() => {
    // Only messages of others can be reported or blocked, whatever role the user has.
    if (!message.isReply) return [];
    const open = () => {
      trackOption(roomId, 'report/block');
      openModerationSheet();
    };
    return [{ label: t('moderate'), icon: 'alert-triangle', onPress: open }];
  }, [t, roomId, message, openModerationSheet]);
}

export function useRemoveMenuItems(roomId: string, message: UserMessage): MessageMenuItems {
  const { t } = useTranslation();
  const poolId = useSelector(selectCurrentPoolId);
  const isSuperadmin = useSelector(selectCurrentUserIsSuperadmin);
  // Ownership is asked for the current pool, so this selector depends on the id read above.
  const isPoolOwner = useSelector(selectCurrentUserAccountOwner(poolId));
  const removeMessage = useRemoveMessage({ roomId });
  return useMemo(() => {
    // The roles widen what can be removed: a text of others gets the row for an owner but not for
    // a standard user or an administrator.
    const isShown = utils.canShowRemoveMessage(message, isSuperadmin, isPoolOwner);
    if (!isShown || !MessageHelper.isPersisted(message)) return [];
    const remove = () => {
      trackOption(roomId, 'delete');
      removeMessage(message);
    };
    return [{ label: t('removeMessageButton'), icon: 'trash-03', style: 'destructive', onPress: remove }];
  }, [t, removeMessage, roomId, message, isSuperadmin, isPoolOwner]);
}

const { isDocument, isImage, isVideo } = MessageHelper;

/** For what the back end doesn't have yet. */
export function useNotPersistedMenuItems(roomId: string, message: UserMessage): MessageMenuItems {
  const { t } = useTranslation();
  const removeMessage = useRemoveMessage({ roomId });
  // `roomId` isn't a dependency because the memo doesn't read it; it is already bound into
  // `removeMessage`.
  return useMemo(() => {
    const items: MessageMenuItem[] = [];
    if (MessageHelper.isPersisted(message)) return items;
    // Sharing needs a file, so texts and files without an attachment skip this row. The address
    // may be remote or local, and `shareFile` is given either.
    if ((isImage(message) || isVideo(message) || isDocument(message)) && message.attachment) {
      const remoteOrLocalUrl = message.attachment.original.downloadUrl;
      const share = () =>
        void shareFile({ remoteOrLocalUrl }).catch((error) => console.error('Cannot share a file', error));
      items.push({ label: t('download'), icon: 'download-01', onPress: share });
    }
    // Once the back end has taken it, everybody gets it: only its copy is still on the way here.
    if (message.sendingStatus !== 'optimistic') {
      // A photo with the status 'error' gets both download and cancel; one that is 'optimistic'
      // gets download alone. The message handed over is the one from when the menu was built, even
      // if its status has changed by the time of the press.
      const cancel = () => removeMessage(message);
      const label = t('removeOptimisticMessageButton');
      items.push({ label, icon: 'trash-03', style: 'destructive', onPress: cancel });
    }
    return items;
  }, [t, removeMessage, message]);
}
