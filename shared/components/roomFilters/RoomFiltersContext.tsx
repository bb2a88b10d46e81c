/*
 * Holds a draft of the room filters while people choose, apart from those that are applied. The
 * provider fills one state for each filter but the search text, and shares the values, their
 * setters and their comparison with the defaults through a context. Pages change the draft, and it
 * reaches onFilter when the function from useFilterRooms is called. A full reset is the exception:
 * it changes the draft and applies the defaults at once.
 */
import { type ReactNode, useCallback, useState } from 'react';
import type { RoomFilters } from 'shared/core/modules/filter';
import { isEqual } from 'shared/core/modules/poolMember';
import { createMeshContext, useMeshContext, useMeshContextSetup, useUpdate } from 'shared/uiKit/hooks';

/** What the sheet chooses. The search text has a field of its own. */
export type ChosenRoomFilters = Omit<RoomFilters, 'searchText'>;

/** Gives [the value, its setter, back to the default value, whether it has that value]. */
export function useFilterValue<Value>(initialValue: Value, defaultValue: Value, isSame = Object.is) {
  const [value, setValue] = useState(initialValue);
  // React calls a function that is given to a state setter, so this hook suits plain values and
  // not functions.
  const reset = useCallback(() => setValue(defaultValue), [defaultValue]);
  return [value, setValue, reset, isSame(value, defaultValue)] as const;
}

type RoomFiltersContextProviderProps = {
  /** Its schema and its users are what there is to choose from. */
  poolId: string;
  onFilter: (filters: ChosenRoomFilters) => void;
  /** Those that are applied. When they change, what was chosen on top of them is gone. */
  initialRoomFilters: RoomFilters;
  defaultRoomFilters: RoomFilters;
};

/**
 * Each filter has a state of its own, so that a page can erase its choice and leave those of the
 * other pages alone.
 */
function useWorkingCopy(props: RoomFiltersContextProviderProps) {
  const { poolId, onFilter, initialRoomFilters: initial, defaultRoomFilters: defaults } = props;
  const [visibility, setVisibility, resetVisibility, isDefaultVisibility] = useFilterValue(
    initial.visibility,
    defaults.visibility,
  );
  const [statusId, setStatusId, resetStatusId, isDefaultStatusId] = useFilterValue(initial.statusId, defaults.statusId);
  // Object.is would take two arrays with the same labels for different ones, so the labels bring
  // their own comparison.
  const [labelIds, setLabelIds, resetLabelIds, isDefaultLabelIds] = useFilterValue(
    initial.labelIds,
    defaults.labelIds,
    isEqual,
  );
  const [responsibleId, setResponsibleId, resetResponsibleId, isDefaultResponsibleId] = useFilterValue(
    initial.responsibleId,
    defaults.responsibleId,
  );
  const [showArchived, setShowArchived, resetShowArchived, isDefaultShowArchived] = useFilterValue(
    initial.showArchived,
    defaults.showArchived,
  );
  const [readingStatus, setReadingStatus, resetReadingStatus, isDefaultReadingStatus] = useFilterValue(
    initial.readingStatus,
    defaults.readingStatus,
  );

  // A filter that is added above belongs in here too, or its old choice would outlive a reset.
  const takeOver = (filters: RoomFilters) => {
    setVisibility(filters.visibility);
    setStatusId(filters.statusId);
    setLabelIds(filters.labelIds);
    setResponsibleId(filters.responsibleId);
    setShowArchived(filters.showArchived);
    setReadingStatus(filters.readingStatus);
  };
  // A state ignores a later change of its initial value, so the draft has to be filled again by
  // hand.
  useUpdate(() => takeOver(initial), [initial]);

  return {
    poolId,
    onFilter,
    onReset() {
      takeOver(defaults);
      // The defaults are passed on directly, since the values of this render are still the old
      // ones right after takeOver.
      onFilter(defaults);
    },
    isDefaultAllValues:
      isDefaultVisibility &&
      isDefaultStatusId &&
      isDefaultLabelIds &&
      isDefaultResponsibleId &&
      isDefaultShowArchived &&
      isDefaultReadingStatus,
    visibility,
    setVisibility,
    resetVisibility,
    isDefaultVisibility,
    statusId,
    setStatusId,
    resetStatusId,
    isDefaultStatusId,
    labelIds,
    setLabelIds,
    resetLabelIds,
    isDefaultLabelIds,
    responsibleId,
    setResponsibleId,
    resetResponsibleId,
    isDefaultResponsibleId,
    showArchived,
    setShowArchived,
    resetShowArchived,
    isDefaultShowArchived,
    readingStatus,
    setReadingStatus,
    resetReadingStatus,
    isDefaultReadingStatus,
  };
}

/** The filters as they are being chosen, until they are applied. */
export const RoomFiltersContext = createMeshContext<ReturnType<typeof useWorkingCopy>>();

export function RoomFiltersContextProvider({
  children,
  ...props
}: RoomFiltersContextProviderProps & { children: ReactNode }) {
  const workingCopy = useMeshContextSetup(useWorkingCopy(props));
  return <RoomFiltersContext value={workingCopy}>{children}</RoomFiltersContext>;
}

export const useRoomFilters = () => useMeshContext(RoomFiltersContext);

/** Applies what has been chosen, on whichever page. */
export function useFilterRooms(): () => void {
  const { onFilter, visibility, statusId, labelIds, responsibleId, showArchived, readingStatus } = useRoomFilters();
  // The function hands over the values of the render it was made in. They are named one by one
  // because the context also holds setters and flags.
  return () => onFilter({ visibility, statusId, labelIds, responsibleId, showArchived, readingStatus });
}
