/*
 * Puts a room's card into a row that can be swiped to reveal the archive button. The ref ties the
 * two together: the row fills it, and the button receives it to act on the row it lies under.
 */
import { type ComponentProps, memo, useRef } from 'react';
import { SwipeRow, type SwipeRowHandle } from 'shared/components/swipeRow';
import { RoomCardArchiveButton } from './RoomCardArchiveButton';
import { RoomCardContainer } from './RoomCardContainer';

/** The row of a room with what lies under it. */
export const RoomCardWrapper = memo(function RoomCardWrapper(props: ComponentProps<typeof RoomCardContainer>) {
  // Passed on as the ref itself, because its value is still null while the first render runs.
  const row = useRef<SwipeRowHandle>(null);
  const { roomId } = props.roomCard;
  return (
    <SwipeRow ref={row} rightButtons={() => <RoomCardArchiveButton roomId={roomId} swipeableRef={row} />}>
      <RoomCardContainer {...props} />
    </SwipeRow>
  );
});
