import type { NavigationState, PartialState } from '@react-navigation/native';
import { applicationShell } from 'platform/applicationShell';
import { receivedShares } from 'platform/sharing/receivedShares';
import { PersistentLogger } from 'shared/core/runtime/persistentLogger';
import { invalidateStartTimeTracking } from 'shared/core/runtime/startTracking';
import { SharedDetailsHelpers } from 'src/screens/roomSelection';

type State = PartialState<NavigationState>;

const logger = PersistentLogger.create('ReceiveSharingIntentProvider');

/** What the app shows for what another one has shared since the last time. Never fails: the first screen waits for it. */
export async function takeIncomingShare(): Promise<State | undefined> {
  try {
    const details = await SharedDetailsHelpers.fromRawExternalElements(await receivedShares.take());
    if (!details) return undefined;
    logger.log('Received', details.elements.length, details.flow);
    invalidateStartTimeTracking();
    return SharedDetailsHelpers.toReactNavigationInitialState(details);
  } catch (error) {
    logger.error('Cannot take what was shared', error);
    return undefined;
  }
}

/** Whoever shares something comes back from another app. */
export const onIncomingShare = (listener: (state: State) => void) =>
  applicationShell.onActiveChange(async (isActive) => {
    const state = isActive && (await takeIncomingShare());
    if (state) listener(state);
  });
