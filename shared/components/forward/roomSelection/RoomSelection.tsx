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
  /** Isn't offered. */
  hiddenRoomId?: string;
  /** Also offers the rooms of the user's other workspaces. The current one stays the same. */
  withPoolSelection?: boolean;
  handleSubmit: (roomId: string) => void;
  /** Also when the chosen room isn't offered any more. */
  onNothingChosen?: () => void;
};

/** Where people choose the room that something goes to. */
export function RoomSelection(props: RoomSelectionProps) {
  const {
    headerTitle,
    onClose,
    submitButtonProps,
    hiddenRoomId,
    withPoolSelection = false,
    handleSubmit,
    onNothingChosen,
  } = props;
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const { poolId, changePool, filters, setFilters, defaultFilters } = usePickerFilters();
  const [searchText, setSearchText] = useState('');
  const [selected, setSelected] = useState<readonly string[]>([]);
  const rooms = useSelectableRooms({ poolId, chosenFilters: filters, searchText, hiddenRoomId });
  // Nothing may go to a room that is chosen but out of sight since the search or the workspace has changed.
  const chosen = rooms.roomCards.find(({ roomId }) => selected.includes(roomId));
  const isAnyChosen = chosen !== undefined;
  useEffect(() => {
    if (!isAnyChosen) onNothingChosen?.();
  }, [isAnyChosen, onNothingChosen]);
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
              disabled: !chosen,
              onPress: () => chosen && handleSubmit(chosen.roomId),
              ...submitButtonProps,
            },
          ]}
        />
      </View>
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({ panel: { flex: 1 } });
