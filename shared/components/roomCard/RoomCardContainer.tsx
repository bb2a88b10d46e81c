/*
 * Builds the pills of a room's card from the record properties on the card and from the schema,
 * members and currency of its pool, then passes them to RoomCard as a ready element.
 */
import { type ComponentProps, memo, useMemo } from 'react';
import { useSelector } from 'react-redux';
import { ModularCardPills } from 'shared/components/pills';
import { selectPoolCurrencyCode } from 'shared/core/modules/pool';
import { selectRoomSchemaId } from 'shared/core/modules/schema';
import { selectInternalPoolUsers } from 'shared/core/modules/user';
import { RoomCard } from './RoomCard';

type RoomCardContainerProps = Omit<ComponentProps<typeof RoomCard>, 'pills'> & {
  /** Keys of the columns whose values show on the card. */
  pillColumns?: readonly string[];
};

/**
 * One shared array keeps its identity between renders. A literal [] as the default would be new
 * each time and make useMemo below rebuild the pills on every render.
 */
const noColumns: readonly string[] = [];

/** Guests aren't named on a room's card. */
export const RoomCardContainer = memo(function RoomCardContainer({
  pillColumns = noColumns,
  ...props
}: RoomCardContainerProps) {
  const { roomId, poolId, properties } = props.roomCard;
  const schemaId = useSelector(selectRoomSchemaId(poolId)) ?? '';
  const poolMembers = useSelector(selectInternalPoolUsers(poolId));
  const currencyCode = useSelector(selectPoolCurrencyCode(poolId));
  // RoomCard is memoised and compares pills by identity, so a fresh element on each render would
  // undo that. What the pills read must therefore be in the dependency list, or they would show
  // old values.
  const pills = useMemo(
    () => (
      <ModularCardPills
        pillColumns={pillColumns}
        schemaId={schemaId}
        recordProperties={properties}
        extraContext={{ poolMembers, currencyCode }}
        testID={roomId}
      />
    ),
    [pillColumns, schemaId, properties, poolMembers, currencyCode, roomId],
  );
  return <RoomCard {...props} pills={pills} />;
});
