/*
 * Picks the label by the kind of message: audio comes first, then whatever has no editable
 * caption, and the rest depends on whether there is a caption yet.
 */
import type { TFunction } from 'i18next';
import type { UserMessage } from 'shared/core/domain/message';
import { MessageHelper } from 'shared/core/modules/message';

/** Says what editing the words of this message means. */
export function getEditMessageMenuLabel(t: TFunction, message: UserMessage): string {
  if (MessageHelper.isAudio(message)) return t('editTranscriptionAction');
  if (!MessageHelper.hasCaptionEditionCapability(message)) return t('editMessageAction');
  return t(message.attachment?.caption ? 'messageMenu.editCaption' : 'messageMenu.addCaption');
}
