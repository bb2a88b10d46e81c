/*
 * Decides whether a text, a caption or a transcription can be edited, and makes the row for it.
 * Three hooks work out the condition for their own kind of message and leave the rest to
 * `useEditItem`, which adds the label, the network check and the tracking.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { UserMessage } from 'shared/core/domain/message';
import { Guard } from 'shared/core/modules/actor';
import { MessageHelper, utils } from 'shared/core/modules/message';
import { useNetwork } from 'shared/core/modules/networkGate';
import { getEditMessageMenuLabel, useStartEditingMessageText } from '../textEditor';
import { trackOption } from './trackOption';
import type { MessageMenuItems } from './types';

const { hasCaptionEditionCapability, isAudio, isPersisted, isText } = MessageHelper;

/**
 * `edit` is left out when the row should simply open the editor.
 */
type EditItem = { isShown: boolean; action: string; edit?: () => void };

/** The row that opens the editor, or does `edit` in its place. */
function useEditItem(roomId: string, message: UserMessage, { isShown, action, edit }: EditItem): MessageMenuItems {
  const { t } = useTranslation();
  const { ensureOnline } = useNetwork();
  const startEditing = useStartEditingMessageText();
  // The hooks below pass a new object on each render. Its fields are listed as dependencies in its
  // place, or the row would be rebuilt every time.
  return useMemo(() => {
    if (!isShown || !isPersisted(message)) return [];
    // Tracking sits inside the wrapped function, so it counts just the presses that `ensureOnline`
    // lets through.
    const onPress = ensureOnline(() => {
      trackOption(roomId, action);
      if (edit) edit();
      else startEditing(message);
    });
    return [{ label: getEditMessageMenuLabel(t, message), icon: 'edit-02', onPress }];
  }, [t, ensureOnline, startEditing, roomId, message, isShown, action, edit]);
}

/** Whoever comes too late is told so, and doesn't look for the row in vain. */
export function useEditTextMenuItems(roomId: string, message: UserMessage): MessageMenuItems {
  // A refusal for 'time' keeps the row but swaps the editor for an alert. For a text written a day
  // ago, `isAllowed` is false and `reason` is 'time', so the row is shown and `edit` is the alert.
  // Any other refusal hides the row.
  const [isAllowed, reason] = Guard.useGuard('Message.editText')(message);
  return useEditItem(roomId, message, {
    isShown: isText(message) && (isAllowed || reason === 'time'),
    action: 'edit text',
    edit: isAllowed ? undefined : utils.openMessageEditingAgeLimitationAlert,
  });
}

export function useEditCaptionMenuItems(roomId: string, message: UserMessage): MessageMenuItems {
  // Gives a plain yes or no, so a refused caption has no row, whatever the reason.
  const isAllowed = Guard.use('Message.editCaption', message);
  return useEditItem(roomId, message, {
    isShown: hasCaptionEditionCapability(message) && isAllowed,
    action: 'edit caption',
  });
}

export const useEditTranscriptionMenuItems = (roomId: string, message: UserMessage): MessageMenuItems =>
  useEditItem(roomId, message, { isShown: isAudio(message) && !message.isReply, action: 'edit transcription' });
