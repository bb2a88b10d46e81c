/*
 * Rules on what may be done with a message or a file, and a saga that loads missing users. Removal
 * is decided first by kind of message and role, then by age, and a refusal for age opens an alert.
 * The saga compares ids with the store and with a set of those already requested, which is shared
 * by all its runs under the same sign-in.
 */
import { weakMapMemoize } from '@reduxjs/toolkit';
import dayjs from 'dayjs';
import { put, select } from 'typed-redux-saga';
import type { AttachmentType } from '../../domain/attachment';
import type { Message } from '../../domain/message';
import { i18n } from '../../localisation';
import { waitFor } from '../../runtime/sagaHelpers';
import { showAlertHere } from '../../runtime/showAlertHere';
import { UserActions } from '../user/actions';
import { selectCurrentUserAuth, selectCurrentUserId, selectUsers } from '../user/selectors';
import type { UserSlice } from '../user/types';
import { MessageHelper } from './messageHelper';

export * from './order';
export * from './partitions';

const { isUserMessage } = MessageHelper;

/** Until the same time of the next day, which is not always 24 hours later. */
export const isMessageAgeOkToBeEdited = ({ createdAt }: Message): boolean =>
  !dayjs().isAfter(dayjs(createdAt).add(1, 'day'));

const tellAgeLimit = (titleKey: string, contentKey: string): void =>
  showAlertHere({
    title: i18n.t(titleKey),
    message: i18n.t(contentKey),
    buttons: [{ text: i18n.t('cancel'), style: 'cancel' }],
  });

export const openMessageEditingAgeLimitationAlert = (): void =>
  tellAgeLimit('messageCannotBeEditedAlertTitle', 'messageCannotBeEditedAlertContent');

export const openMessageRemovalAgeLimitationAlert = (): void =>
  tellAgeLimit('messageCannotBeRemovedAlertTitle', 'messageCannotBeRemovedAlertContent');

/**
 * A reply can be removed by a superadmin or a pool owner, not by its plain sender; what isn't a
 * user message can be removed by nobody.
 */
export const canShowRemoveMessage = (message: Message, isSuperadmin: boolean, isPoolOwner: boolean): boolean =>
  isUserMessage(message) && (!message.isReply || isSuperadmin || isPoolOwner);

/** Tells the person why, where the answer is no because of the message's age. */
export function canRemoveMessage(message: Message, isSuperadmin: boolean, isPoolOwner: boolean): boolean {
  if (!canShowRemoveMessage(message, isSuperadmin, isPoolOwner)) return false;
  // The two roles are checked before the age, so the limit of one day doesn't bind them and they
  // don't see the alert.
  if (isSuperadmin || isPoolOwner || isMessageAgeOkToBeEdited(message)) return true;
  openMessageRemovalAgeLimitationAlert();
  return false;
}

const MAXIMUM_MEBIBYTES = 50;

type MeasuredFile = { size?: number; contentType: AttachmentType; filename?: string };

export function checkFileSize({ size = 0, contentType, filename }: MeasuredFile) {
  // The limit is inclusive: 52,428,800 bytes pass, one more doesn't. A file of unknown size counts
  // as 0 and passes.
  if (size <= MAXIMUM_MEBIBYTES * 1024 * 1024) return { isBelowMaxSize: true };
  const message =
    contentType === 'video'
      ? i18n.t('fileServiceVideoTooBigBody', { size: MAXIMUM_MEBIBYTES })
      : i18n.t('fileServiceFileTooBigBody', { filename, size: MAXIMUM_MEBIBYTES });
  return { isBelowMaxSize: false, message };
}

/**
 * Ids for which no user is ever requested.
 */
const nobodyIds: ReadonlySet<string> = new Set(['', '0', 'superadmin']);

/** Whom this sign-in has asked for already. The back end doesn't show everybody to everybody. */
const getAskedFor = weakMapMemoize((_userAuth?: object) => new Set<string>());

/** Asks for those users whom the store doesn't hold yet, once the members of the pool have arrived. */
export function* findAndFetchUnknownUsers(userIds: readonly string[]) {
  const currentUserId = yield* select(selectCurrentUserId);
  yield* waitFor(({ user }: UserSlice) => !user.isLoadingPoolUsers);
  // Somebody else may have signed in during the wait, and these ids were meant for the one before.
  if ((yield* select(selectCurrentUserId)) !== currentUserId) return;
  // Read after the wait, so that members who have just arrived aren't requested one by one.
  const users = yield* select(selectUsers);
  const askedFor = getAskedFor(yield* select(selectCurrentUserAuth));
  for (const userId of new Set(userIds)) {
    if (users[userId] || nobodyIds.has(userId) || askedFor.has(userId)) continue;
    // Noted before the request and not taken back here, so an id that brings no user isn't
    // requested again by the next call.
    askedFor.add(userId);
    yield* put(UserActions.loadUser(userId));
  }
}
