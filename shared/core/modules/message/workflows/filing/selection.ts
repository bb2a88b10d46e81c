import { type SagaGenerator, select } from 'typed-redux-saga';
import { navigationService } from '../../../../runtime/navigationService';
import { selectMessageSelectionAsArray, selectMessageSelectionStatus } from '../../selectors';
import { resetSelection } from '../resetSelection';

/** What somebody wants filed, and where they have asked for it: on which screen, and whether in a panel. */
export type Selection = { roomId: string; messageIds: readonly string[]; location: string; panel?: string };

export function* readSelection(roomId: string): SagaGenerator<Selection> {
  return {
    roomId,
    messageIds: yield* select(selectMessageSelectionAsArray(roomId)),
    panel: yield* select(selectMessageSelectionStatus(roomId)),
    location: navigationService.getLocation(),
  };
}

/**
 * Lets go of what was filed. That may have taken a while, in which people have closed the panel or gone elsewhere: what
 * they have selected since stays. Answers whether they still wait where they were.
 */
export function* finishSelection({ roomId, messageIds, panel, location }: Selection) {
  const isWaiting =
    navigationService.getLocation() === location && (yield* select(selectMessageSelectionStatus(roomId))) === panel;
  const filed = new Set(messageIds);
  const isUnchanged = (yield* select(selectMessageSelectionAsArray(roomId))).every((id) => filed.has(id));
  if (isUnchanged) yield* resetSelection(roomId, 'attach');
  return isWaiting && isUnchanged;
}
