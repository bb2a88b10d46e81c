import { type NavigationAction, type NavigationState, type PartialState, StackActions } from '@react-navigation/native';
import { applicationShell } from 'platform/applicationShell';
import { receivedShares } from 'platform/sharing/receivedShares';
import { PersistentLogger } from 'shared/core/runtime/persistentLogger';
import { invalidateStartTimeTracking } from 'shared/core/runtime/startTracking';
import { SharedDetailsHelpers } from 'src/screens/roomSelection';

type IncomingShare = {
  /** Leads an open app to the question for the room. That of an earlier share, which is still to answer, waits below. */
  action: NavigationAction;
  /** What the app begins with when that opened it. */
  initialState: PartialState<NavigationState>;
};

const logger = PersistentLogger.create('ReceiveSharingIntentProvider');

/** What the app shows for what another one has shared since the last time. Never fails: the first screen waits for it. */
export async function takeIncomingShare(): Promise<IncomingShare | undefined> {
  try {
    const details = await SharedDetailsHelpers.fromRawExternalElements(await receivedShares.take());
    if (!details) return undefined;
    logger.log('Received', details.elements.length, details.flow);
    invalidateStartTimeTracking();
    return {
      action: StackActions.push('RoomSelection', details),
      initialState: SharedDetailsHelpers.toReactNavigationInitialState(details),
    };
  } catch (error) {
    logger.error('Cannot take what was shared', error);
    return undefined;
  }
}

/** Whoever shares something comes back from another app. */
export const onIncomingShare = (listener: (share: IncomingShare) => void) =>
  applicationShell.onActiveChange(async (isActive) => {
    const share = isActive && (await takeIncomingShare());
    if (share) listener(share);
  });
