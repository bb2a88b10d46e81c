import type { NavigationState, PartialState } from '@react-navigation/native';
import { applicationShell } from 'platform/applicationShell';
import { receivedShares } from 'platform/sharing/receivedShares';
import { PersistentLogger } from 'shared/core/runtime/persistentLogger';
import { invalidateStartTimeTracking } from 'shared/core/runtime/startTracking';
import { type SharedDetails, toSharedDetails } from 'src/screens/roomSelection';

type State = PartialState<NavigationState>;

const logger = PersistentLogger.create('ReceiveSharingIntentProvider');

/** The question for the room, over the list of rooms. */
const toNavigationState = (details: SharedDetails): State => ({
  index: 0,
  routes: [
    { name: 'HomeStack', state: { index: 1, routes: [{ name: 'Home' }, { name: 'RoomSelection', params: details }] } },
  ],
});

/** What the app shows for what another one has shared since the last time. Never fails: the first screen waits for it. */
export async function takeIncomingShare(): Promise<State | undefined> {
  try {
    const details = await toSharedDetails(await receivedShares.take());
    if (!details) return undefined;
    logger.log('Received', details.elements.length, details.flow);
    invalidateStartTimeTracking();
    return toNavigationState(details);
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
