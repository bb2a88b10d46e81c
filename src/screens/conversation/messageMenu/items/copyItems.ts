/*
 * Makes the rows that copy a message's words and those that share or copy a geolocation. The text
 * is put together when the row is pressed, not when the menu is built. Clipboard and sharing calls
 * are started without waiting for them, and their rejections all go to `logFailure`.
 */
import { sharing } from 'platform/sharing';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { copyGeolocationToClipboard, shareGoogleMapsGeolocation } from 'shared/components/share';
import { InputPartitionHelper } from 'shared/core/domain/inputPartition';
import type { UserMessage } from 'shared/core/domain/message';
import { MessageHelper, utils } from 'shared/core/modules/message';
import { getUsernameFromUserId } from 'shared/core/modules/sending';
import { trackEvent } from 'shared/core/runtime/analytics';
import { trackOption } from './trackOption';
import type { MessageMenuItems } from './types';

const logFailure = (error: unknown) => console.error('Cannot share a message', error);

/** The text, the caption or the transcription, with the names of those who are mentioned. */
export function copyMessageToClipboard(message: UserMessage): void {
  // A message without words becomes an empty list, which gives no text, and the clipboard then
  // keeps what it had.
  const words = utils.getMessageInputPartitions(message) ?? [];
  const text = InputPartitionHelper.inputPartitionsToText(words, getUsernameFromUserId);
  if (text) sharing.copyToClipboard(text).catch(logFailure);
}

export function useCopyTextMenuItems(roomId: string, message: UserMessage): MessageMenuItems {
  const { t } = useTranslation();
  return useMemo(() => {
    // Messages that have no words to copy get no row: a photo without a caption has none, one with
    // a caption does.
    if (!utils.getMessageInputPartitions(message)) return [];
    const copy = () => {
      trackOption(roomId, 'copy text');
      copyMessageToClipboard(message);
    };
    // What can carry a caption is labelled as a caption, everything else as plain text.
    const label = t(MessageHelper.hasCaptionEditionCapability(message) ? 'copyCaption' : 'copy');
    return [{ label, icon: 'copy-06', onPress: copy }];
  }, [t, roomId, message]);
}

export function useShareAndCopyGeolocationMenuItems(roomId: string, message: UserMessage): MessageMenuItems {
  const { t } = useTranslation();
  return useMemo(() => {
    if (!MessageHelper.isGeolocation(message)) return [];
    // Can be read because the check above has narrowed the message to a geolocation. Both rows use
    // the same value.
    const { geolocation } = message;
    const share = () => {
      trackOption(roomId, 'share geolocation');
      trackEvent({ eventName: 'Share Geolocation', room_id: roomId });
      shareGoogleMapsGeolocation(geolocation).catch(logFailure);
    };
    const copy = () => {
      trackOption(roomId, 'copy geolocation');
      copyGeolocationToClipboard(geolocation).catch(logFailure);
    };
    return [
      { label: t('share'), icon: 'share-02', onPress: share },
      { label: t('copyGeolocation'), icon: 'copy-06', onPress: copy },
    ];
  }, [t, roomId, message]);
}
