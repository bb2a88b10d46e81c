import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { RoomFiltersButton } from 'shared/components/roomFilters';
import { ActionFooter, type ButtonProps, HeaderIconButton, HeaderSide, KeyboardAvoidingView } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { ExplorationHeader } from './ExplorationHeader';
import { PoolChoice } from './PoolChoice';
import { RoomSelectionList } from './RoomSelectionList';
import { usePickerFilters } from './usePickerFilters';
import { useSelectableRooms } from './useSelectableRooms';

type RoomSelectionProps = {
  headerTitle: string;
  onClose: () => void;
  /** Laid over the properties of the button that confirms the choice. */
  submitButtonProps?: Partial<ButtonProps>;
  /** Aren't offered. */
  hiddenRoomIds?: readonly string[];
  /** Chosen from the start. */
  defaultSelection?: readonly string[];
  /** No tap leaves fewer chosen than that. */
  minSelection?: number;
  /** Also offers the rooms of the user's other workspaces. The current one stays the same. */
  withPoolSelection?: boolean;
  /** Also when the chosen room isn't offered any more. */
  onNothingChosen?: () => void;
} & (
  | { isSingleSelection: true; handleSubmit: (roomId: string) => void }
  /** Gets how the choice differs from the one at the start. */
  | { isSingleSelection?: false; handleSubmit: (addedIds: string[], removedIds: string[]) => void }
);

const none: readonly string[] = [];

/** Where people choose the room that something goes to, or several of them. */
export function RoomSelection(props: RoomSelectionProps) {
  const {
    headerTitle,
    onClose,
    submitButtonProps,
    hiddenRoomIds = none,
    defaultSelection = none,
    minSelection,
    withPoolSelection = false,
    onNothingChosen,
  } = props;
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const { poolId, changePool, filters, setFilters, defaultFilters } = usePickerFilters();
  const [searchText, setSearchText] = useState('');
  const [selected, setSelected] = useState(defaultSelection);
  const rooms = useSelectableRooms({ poolId, chosenFilters: filters, searchText, hiddenRoomIds });
  // Nothing may go to the one room that is chosen but out of sight since the search or the workspace has changed.
  const chosen = rooms.roomCards.find(({ roomId }) => selected.includes(roomId));
  const isAnyChosen = chosen !== undefined;
  useEffect(() => {
    if (!isAnyChosen) onNothingChosen?.();
  }, [isAnyChosen, onNothingChosen]);

  function submit(): void {
    if (!props.isSingleSelection) {
      const addedIds = selected.filter((id) => !defaultSelection.includes(id));
      const removedIds = defaultSelection.filter((id) => !selected.includes(id));
      props.handleSubmit(addedIds, removedIds);
    } else if (chosen) {
      props.handleSubmit(chosen.roomId);
    }
  }
  return (
    <KeyboardAvoidingView style={styles.panel}>
      <ExplorationHeader
        headerTitle={headerTitle}
        centerHeader={false}
        headerLeft={
          <HeaderSide>
            <HeaderIconButton icon="chevron-left" accessibilityLabel={t('close')} onPress={onClose} />
          </HeaderSide>
        }
        headerRight={
          <HeaderSide>
            {withPoolSelection && <PoolChoice poolId={poolId} onChange={changePool} />}
            <RoomFiltersButton
              poolId={poolId}
              filters={filters}
              defaultRoomFilters={defaultFilters}
              onFilter={setFilters}
            />
          </HeaderSide>
        }
        placeholder={t('searchRoom')}
        onSearchText={setSearchText}
      />
      <View style={styles.panel}>
        <RoomSelectionList
          roomCards={rooms.roomCards}
          searchText={searchText}
          selected={selected}
          setSelected={setSelected}
          isMultiple={!props.isSingleSelection}
          minSelection={minSelection}
          isLoadingMore={rooms.isLoading}
          hasError={rooms.hasError}
          onEndReached={rooms.loadMore}
        />
      </View>
      <View style={{ paddingBottom: bottom }}>
        <ActionFooter
          actions={[
            {
              text: t('validate'),
              accessibilityLabel: t('validate'),
              disabled: props.isSingleSelection && !chosen,
              onPress: submit,
              ...submitButtonProps,
            },
          ]}
        />
      </View>
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({ panel: { flex: 1 } });
