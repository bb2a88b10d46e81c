import { createAction } from '@reduxjs/toolkit';
import { clearLoader } from '../loader/actions';
import { LoaderStatus } from '../loader/types';
import { createLoaderMeta, getOfflineMessageLoadingId } from '../loader/utils';
import type { OfflineMessage } from './types';

const withLoader = (message: OfflineMessage, status: LoaderStatus, error?: unknown) => ({
  payload: message,
  meta: createLoaderMeta({ id: getOfflineMessageLoadingId(message.optimisticId), status, error }),
});

export const addOfflineMessage = createAction('@offlineMessage/ADD_OFFLINE_MESSAGE', (message: OfflineMessage) =>
  withLoader(message, LoaderStatus.LOADING),
);
export const offlineMessageSendSuccess = createAction(
  '@offlineMessage/OFFLINE_MESSAGE_SEND_SUCCESS',
  (message: OfflineMessage) => withLoader(message, LoaderStatus.SUCCESS),
);
/** The network failed: the message stays as it is, and sending stops. */
export const offlineMessageSendFailure = createAction(
  '@offlineMessage/OFFLINE_MESSAGE_SEND_FAILURE',
  (message: OfflineMessage, error: unknown) => withLoader(message, LoaderStatus.FAILURE, error),
);

/** These take an optimistic id. */
export const errorSendingOfflineMessage = createAction<string>('@offlineMessage/ERROR_SENDING_OFFLINE_MESSAGE');
export const retrySendingOfflineMessage = createAction<string>('@offlineMessage/RETRY_SENDING_OFFLINE_MESSAGE');

export const incrementSentCount = createAction('@offlineMessage/INCREMENT_SENT_COUNT');
export const stopBackgroundServiceRequest = createAction('@offlineMessage/STOP_BACKGROUND_SERVICE');
export const logOfflineMessageEvent = createAction<{ log: string }>('@offlineMessage/LOG_OFFLINE_MESSAGE_EVENT');

export const OfflineMessageActions = {
  /** Takes an optimistic id. The message's file goes with it. */
  deleteOfflineMessage: createAction<string>('@offlineMessage/DELETE_OFFLINE_MESSAGE'),
};

export const OfflineMessageStateActions = {
  /** Another tab of the browser had it in its queue when it ended. */
  takeUp: createAction<OfflineMessage>('@offlineMessage/state/TAKE_UP'),
  deleteOfflineMessage: createAction<string>('@offlineMessage/state/DELETE_OFFLINE_MESSAGE'),
  keepAnswered: createAction<OfflineMessage>('@offlineMessage/state/KEEP_ANSWERED'),
  /** Takes an optimistic id. */
  forgetAnswered: createAction<string>('@offlineMessage/state/FORGET_ANSWERED'),
};

/** What the state has to hear once a message has left the queue. */
export const forgetOfflineMessage = (optimisticId: string) => [
  OfflineMessageStateActions.deleteOfflineMessage(optimisticId),
  // Nobody asks for it any more, and the more there are, the longer each message takes.
  clearLoader(getOfflineMessageLoadingId(optimisticId)),
];
