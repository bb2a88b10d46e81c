import { useIsFocused } from '@react-navigation/native';
import type { RefObject } from 'react';
import { useSelector } from 'react-redux';
import { selectIsActive } from 'shared/core/modules/app';
import type { DisplayedMessage } from 'shared/core/modules/message';
import type { MessageRows } from 'shared/core/modules/messageWindow';
import { useIsAttended } from 'shared/uiKit/hooks';
import type { BidirectionalListHandle } from './BidirectionalList';
import type { ReadPosition } from './unreadLine';
import { useArrivals } from './useArrivals';
import { useReturn } from './useReturn';
import { useSeenMessages } from './useSeenMessages';
import { useUnreadLine } from './useUnreadLine';

/**
 * What took the user past messages that they haven't seen. Whoever asks for the newest one is done with those before it;
 * what they have written, or found, leaves them unread, until they talk on there.
 */
export type Leap = 'to newest' | 'past unread';

/** The conversation as its user has it before them. */
export type Reading = {
  roomId: string;
  rows: MessageRows;
  /** The rows are those of the conversation, not what stands in for them. */
  isOpen: boolean;
  /** The last one, until they are back among what they have read. */
  leap: RefObject<Leap | undefined>;
  list: RefObject<BidirectionalListHandle<DisplayedMessage> | null>;
  /** Somebody can see the conversation: it's on top, and the app isn't put away. */
  isInFront: boolean;
  /** A computer shows what comes also to an empty chair. */
  isAttended: boolean;
};

type Options = Omit<Reading, 'isInFront' | 'isAttended'> & {
  /** Where the user had stopped reading when the conversation opened. */
  lastRead: ReadPosition | undefined;
};

/**
 * Follows how far the user reads:
 * - A message is read once it was before somebody's eyes, on any device.
 * - A line stands above the first one that isn't. There is none while all is read as it comes.
 * - Whoever has seen the newest message goes along with what comes, as far as all of that stays to be read. Nobody else is
 *   moved.
 * - Whoever comes back goes on where they had stopped.
 */
export function useReading({ lastRead, ...conversation }: Options) {
  const isFocused = useIsFocused();
  const isInFront = useSelector(selectIsActive) && isFocused;
  const reading: Reading = { ...conversation, isInFront, isAttended: useIsAttended() };
  const { look, followHand, isToldHere } = useSeenMessages(reading);
  const { firstUnreadId, setReadUntil } = useUnreadLine(reading, lastRead, isToldHere);
  useArrivals(reading, setReadUntil);
  useReturn(reading, setReadUntil);
  return { firstUnreadId, look, followHand };
}
