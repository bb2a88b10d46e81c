/*
 * Lets the user switch on and off which of the pool's schemas a room offers. The room's pool is
 * looked up first, and a preloader stands in until it is known. The switches have no state of
 * their own: a toggle dispatches an optimistic operation, and the list is drawn again from what
 * the store then selects as enabled.
 */
import type { ComponentProps } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { type RoomSlice, selectRoomPoolId, selectRoomTitle } from 'shared/core/modules/room';
import {
  RoomSchemaVisibilityOptimisticActions,
  RoomSchemaVisibilityOptimisticOperations,
  selectPoolFolderSchemasEnabledForRoom,
} from 'shared/core/modules/roomSchemaVisibility';
import { type SchemaSlice, selectSchemaName } from 'shared/core/modules/schema';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ColorStyle, Preloader, Spacing, Text } from 'shared/uiKit';
import { SchemaListWithToggles } from './SchemaListWithToggles';

type EditSchemaVisibilityForRoomProps = {
  roomId: string;
  /** From where the room is changed. */
  source: 'room_creation' | 'folder_tab';
  /** Of the room's records, behind each name. */
  showModularFolderCount?: boolean;
};

/** Gives what analytics say of a schema that is switched on or off. */
function useEventDataGetterForToggleRoomSchema({ roomId, source }: EditSchemaVisibilityForRoomProps) {
  // The store is read when a schema is toggled, not while rendering, so the event carries the
  // titles of that moment and a change of title causes no render here.
  const { getState } = useStore<RoomSlice & SchemaSlice>();
  // The names fall back to an empty string when the store doesn't have them, so each field of the
  // event stays a string.
  return (schemaId: string) => ({
    room_id: roomId,
    room_name: selectRoomTitle(roomId)(getState()) ?? '',
    schema_id: schemaId,
    schema_name: selectSchemaName(schemaId)(getState()) ?? '',
    source,
  });
}

/** A change shows at once, and is taken back when the back end refuses it. */
function useToggleSchema(props: EditSchemaVisibilityForRoomProps) {
  const { roomId, source } = props;
  const dispatch = useDispatch();
  const getEventData = useEventDataGetterForToggleRoomSchema(props);
  // The dependencies are complete in effect: getEventData is made anew on each render, but it
  // depends on nothing but roomId, source and the store. A value added to the callback that can
  // change has to be added to them as well.
  return useEnsureOnline(
    (operation: 'show' | 'hide', schemaId: string) => {
      const eventName = operation === 'show' ? 'Enabled Room Schema' : 'Disabled Room Schema';
      trackEvent({ eventName, ...getEventData(schemaId) });
      // The operation is picked by its name, show or hide, and targets the room; the schema is
      // what is shown or hidden in it.
      const change = RoomSchemaVisibilityOptimisticOperations[operation].create({ targetId: roomId, schemaId });
      dispatch(RoomSchemaVisibilityOptimisticActions.addOperation(change));
    },
    [roomId, source],
  );
}

/**
 * Puts a line of help above the list and passes all its props on unchanged.
 */
function RoomSchemaVisibilitySelection(props: ComponentProps<typeof SchemaListWithToggles>) {
  const { t } = useTranslation();
  return (
    <>
      <Text size="MEDIUM" color="FONT_LOW_EMPHASIS" style={styles.help}>
        {t('conversationFolder.schemas.selectUsefulReports')}
      </Text>
      <SchemaListWithToggles {...props} />
    </>
  );
}

/**
 * Kept apart from the exported component so that its hooks run with a pool id that is already
 * known, which a hook couldn't be skipped for inside one component.
 */
function ConnectedEditSchemaVisibilityForRoom(props: EditSchemaVisibilityForRoomProps & { poolId: string }) {
  const { poolId, roomId, showModularFolderCount } = props;
  // These are the schemas that are switched on; the list reads all of the pool's schemas by itself
  // and marks these among them.
  const offered = useSelector(selectPoolFolderSchemasEnabledForRoom(poolId, roomId));
  const toggleSchema = useToggleSchema(props);
  return (
    <RoomSchemaVisibilitySelection
      poolId={poolId}
      roomId={roomId}
      selectedSchemaIds={offered.map(({ id }) => id)}
      onShowSchema={(schemaId) => toggleSchema('show', schemaId)}
      onHideSchema={(schemaId) => toggleSchema('hide', schemaId)}
      showModularFolderCount={showModularFolderCount}
    />
  );
}

/** What a room offers to fill in, out of all that its pool has. */
export function EditSchemaVisibilityForRoom(props: EditSchemaVisibilityForRoomProps) {
  // The result is undefined while the store has no pool for the room, and the preloader is shown
  // for that time.
  const poolId = useSelector(selectRoomPoolId(props.roomId));
  return (
    <View style={styles.editor}>
      {poolId ? (
        <ConnectedEditSchemaVisibilityForRoom {...props} poolId={poolId} />
      ) : (
        <Preloader absoluteFill transparent />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  editor: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  help: { padding: Spacing.S16 },
});
