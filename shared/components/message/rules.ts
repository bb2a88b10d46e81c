/*
 * Decides what can be done with a message and how its date is put into words. The rules are plain
 * functions of one message built on the checks of MessageHelper, and `canMessageBeSelected` picks
 * among them by the purpose of the selection. Only `formatDate` depends on more than its
 * arguments: on the clock and the current language.
 */
import dayjs from 'dayjs';
import type { Message } from 'shared/core/domain/message';
import { i18n } from 'shared/core/localisation';
import { dateFormatter } from 'shared/core/localisation/dateFormatter';
import { MessageHelper } from 'shared/core/modules/message';
import type { SelectionType } from 'shared/core/modules/message/types';
import { capitalise } from 'shared/core/runtime/helpers';

/**
 * Taken out of their object, these are called without a `this`.
 */
const { isAudio, isDeleted, isGeolocation, isPersisted, isUserMessage } = MessageHelper;

export const isMessageSelectable = isUserMessage;

/** Into a record. The back end has to hold the message for it. */
export const canMessageBeAttached = (message: Message): boolean =>
  isPersisted(message) && !isDeleted(message) && !isGeolocation(message);

/**
 * More is allowed than for attaching: a place, or a photo that is still being sent, can be
 * forwarded.
 */
export const canMessageBeForwarded = (message: Message): boolean => isUserMessage(message) && !isDeleted(message);

/** Whether the message can be chosen for that. */
export function canMessageBeSelected(message: Message, selectionType: SelectionType): boolean {
  switch (selectionType) {
    case 'notDefined':
      return false;
    case 'attach':
      return canMessageBeAttached(message);
    case 'forward':
      return canMessageBeForwarded(message);
    // For any other purpose each message will do, even a deleted one or a log.
    default:
      return true;
  }
}

/**
 * One flagged entry is enough. A message without `modularObjects` counts as not attached.
 */
export const isMessageAttached = (message: Message): boolean =>
  isUserMessage(message) && Object.values(message.modularObjects ?? {}).some(({ isFlagged }) => isFlagged);

/** Whoever forwards their own words says them anew. */
export const isReplyOrForward = (message: Message): boolean =>
  isUserMessage(message) &&
  (message.answerTo !== undefined || (message.forwarded !== undefined && message.forwarded.by !== message.senderId));

/**
 * Only undefined means that there is none; an empty transcription counts as one.
 */
export const messageHasTranscription = (message: Message): boolean =>
  isAudio(message) && message.attachment?.transcription !== undefined;

function nameDay(day: dayjs.Dayjs): string {
  // Counts calendar days, not hours, and is negative for the past: 23:55 seen at 0:30 of the next
  // day gives -1.
  const distance = Math.round(day.startOf('day').diff(dayjs().startOf('day'), 'day', true));
  if (distance === 0 || distance === -1) return capitalise(dateFormatter.formatRelativeDelta(distance, 'days'));
  // Tomorrow gets its weekday too. At 7 days the weekday would be the same as today's, so from
  // there on the date is used.
  return Math.abs(distance) < 7 ? capitalise(day.format('dddd')) : day.format('L');
}

/** "Today at 08:30", a weekday within a week, else the date. Without `isCalendar` only the date. */
export function formatDate(date: Date, isCalendar = true): string {
  const day = dayjs(date);
  return isCalendar ? `${nameDay(day)} ${i18n.t('at')} ${day.format('LT')}` : day.format('L');
}
