/*
 * Lists the records of one schema in a room, and files the chosen messages into the record that is
 * pressed or into a new one. The list is windowed: each record is first reduced to an id and
 * whether its card has a description, from which the row's height is worked out before it is
 * drawn. Pressing a record and asking for a new one each dispatch an action with the same loader
 * id, so one loader tells that work is under way.
 */
import { useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { useLoader } from 'shared/components/loader';
import { getModularFolderCardHeight, hasCardDescription, ModularFolderItem } from 'shared/components/modular/card';
import { ModularFoldersSelectionProvider } from 'shared/components/modular/selection';
import { WindowedList } from 'shared/components/windowedList';
import { actions, selectors } from 'shared/core/modules/message';
import { ModularFolderSelectors, type ModularFolderSlice } from 'shared/core/modules/modularFolder';
import { useEnsureOnline } from 'shared/core/modules/networkGate';
import { selectRoomIsExternal } from 'shared/core/modules/room';
import {
  selectSchemaFirstColumnKeyOfType,
  selectSchemaHighlightedColumnKey,
  selectSchemaName,
} from 'shared/core/modules/schema';
import { trackEvent } from 'shared/core/runtime/analytics';
import { ActionFooter, Preloader, SlidePanel, styleObject } from 'shared/uiKit';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import { useFontScale } from 'shared/uiKit/phone/textScale';

/**
 * As much as the list needs to place a row. The card gets the id and the same flag.
 */
type RecordRow = { readonly id: string; readonly hasDescription: boolean };

const keyOf = ({ id }: RecordRow) => id;

type RecordListProps = { roomId: string; schemaId: string; onPress?: (folderId: string) => void };

function RecordList({ roomId, schemaId, onPress }: RecordListProps) {
  const { isLoaded, folders } = useSelector(
    ModularFolderSelectors.selectOrderedModularFoldersWithRoomIdAndSchemaId({ roomId, schemaId }),
  );
  const highlighted = useSelector(selectSchemaHighlightedColumnKey(schemaId));
  const user = useSelector(selectSchemaFirstColumnKeyOfType(schemaId, 'user'));
  const date = useSelector(selectSchemaFirstColumnKeyOfType(schemaId, 'date'));
  // Whether a card has a description depends on the record's properties and on these three columns
  // of the schema. The rows are kept until one of them changes, so that other renders don't work
  // through all the records again.
  const rows = useMemo(
    () =>
      folders.map(({ id, properties }): RecordRow => {
        return { id, hasDescription: hasCardDescription(properties, { highlighted, user, date }) };
      }),
    [folders, highlighted, user, date],
  );
  const fontScale = useFontScale();
  // The height must match what the row really draws, or cards would overlap or leave gaps. That is
  // why the flag used here is also handed to the card, and why a change of the font scale gives a
  // new function.
  const heightOf = useCallback(
    ({ hasDescription }: RecordRow) => getModularFolderCardHeight(fontScale, hasDescription),
    [fontScale],
  );
  // While something is being filed, onPress is undefined. This function then changes too, so the
  // rows are drawn again without a handler.
  const renderRow = useCallback(
    ({ id, hasDescription }: RecordRow) => (
      <View style={styles.row}>
        <ModularFolderItem
          schemaId={schemaId}
          modularFolderId={id}
          hasDescription={hasDescription}
          onClickCard={onPress}
        />
      </View>
    ),
    [schemaId, onPress],
  );
  // Who saw none of them would make one that is there already.
  if (!isLoaded) {
    return (
      <View style={styles.waiting}>
        <Preloader transparent />
      </View>
    );
  }
  return (
    <WindowedList
      nativeID="attach-modularFolder-list"
      rows={rows}
      keyOf={keyOf}
      heightOf={heightOf}
      renderRow={renderRow}
    />
  );
}

type ChooseModularFolderPanelProps = { open: boolean; roomId: string; schemaId: string; onClose: () => void };

/** Files what is chosen into a record of that kind, or into a new one. */
export function ChooseModularFolderPanel({ open, roomId, schemaId, onClose }: ChooseModularFolderPanelProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // The store is read at the moment of a press, so the panel needn't subscribe to the titles of
  // all the records.
  const { getState } = useStore<ModularFolderSlice>();
  const { bottom } = useSafeAreaInsets();
  const schemaName = useSelector(selectSchemaName(schemaId)) ?? '';
  const isRoomExternal = useSelector(selectRoomIsExternal(roomId));
  const source = useSelector(selectors.selectMessageSelectionSource(roomId));
  // Attaching and creating share this loader. While either runs, the records take no press and the
  // footer button shows that it is loading, which keeps a second filing from starting beside the
  // first.
  const { loaderId, loading } = useLoader({ prefix: `attachToFolderFrom-${source}` });

  const attachTo = useEnsureOnline((folderId: string) => {
    // The selector is made for the pressed record and run on the state of that moment, so the
    // action carries the title as it is then.
    const folderTitle = ModularFolderSelectors.selectModularFolderTitle(folderId)(getState());
    const record = { roomId, schemaId, folderId, folderTitle, isRoomExternal };
    dispatch(actions.attachToFolderFromSelection({ ...record, loaderId }));
  }, []);
  const create = useEnsureOnline(() => {
    // Sent before the action, so it counts the request and says nothing of whether the record was
    // made.
    trackEvent({
      eventName: 'Create Object Record',
      room_id: roomId,
      schema_id: schemaId,
      is_shared: isRoomExternal,
      schema_name: schemaName,
      record_title: null,
      from: 'messages',
    });
    dispatch(actions.createFolderFromSelection({ roomId, schemaId, loaderId }));
  }, []);
  return (
    <SlidePanel name="ChooseModularFolder" open={open} onClose={onClose} title={schemaName}>
      <ModularFoldersSelectionProvider>
        <RecordList roomId={roomId} schemaId={schemaId} onPress={loading ? undefined : attachTo} />
      </ModularFoldersSelectionProvider>
      <View style={{ paddingBottom: bottom }}>
        <ActionFooter
          actions={[{ icon: 'plus', text: t('new'), accessibilityLabel: t('new'), loading, onPress: create }]}
        />
      </View>
    </SlidePanel>
  );
}

const styles = StyleSheet.create({
  row: { ...styleObject.borderBottom, flex: 1 },
  waiting: { flex: 1, justifyContent: 'center' },
});
