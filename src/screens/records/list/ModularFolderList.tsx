/*
 * Draws the records of a schema as a windowed list with a foldable finished part, and handles
 * holding, moving, ticking and opening them. The folders are put in order first, and the rows are
 * built from that order, so scrolling to a new record, keeping photos and moving all work from the
 * same array. The list itself gets a steadied version of the rows while a finger is on it. A held
 * record is drawn a second time above the list and follows the finger, while its row stays behind,
 * dimmed. Ticks and moves are dispatched as offline actions.
 */
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { useDispatch, useSelector } from 'react-redux';
import { getModularFolderCardHeight, ModularFolderItem } from 'shared/components/modular/card';
import { useIsModularFoldersSelectionEnabled, useOnSelectModularFolder } from 'shared/components/modular/selection';
import { useSteadyWhileTouched, WindowedList, type WindowedListHandle } from 'shared/components/windowedList';
import type { ModularFolder } from 'shared/core/domain/record/types';
import {
  type ModularFolders,
  OfflineModularFolderActions,
  orderFolders,
  placeFolder,
} from 'shared/core/modules/modularFolder';
import { selectSchemaFirstColumnKeyOfType, selectSchemaHighlightedColumnKey } from 'shared/core/modules/schema';
import { ColorStyle, EmptyState, NoResultFooter, Preloader, Spacing, styleObject } from 'shared/uiKit';
import { dismissNativeKeyboard } from 'shared/uiKit/hooks';
import { useFontScale } from 'shared/uiKit/phone/textScale';
import { touchClaims } from 'shared/uiKit/phone/touchClaims';
import { useNavigationService } from 'src/navigation';
import { useModularFolderContextMenu } from '../contextMenu';
import { CollapseLine } from './CollapseLine';
import { buildModularFolderRows, getRowKey, type ModularFolderRow } from './recordRows';
import { useCheckboxGuard } from './useCheckboxGuard';
import { useHeldRow } from './useHeldRow';
import { useKeptPhotos } from './useKeptPhotos';

/**
 * Has to be the height that the fold line really takes, because the list is told it through
 * heightOf.
 */
const FINISHED_TITLE_HEIGHT = 56;
/** The new record has to be drawn before the list can go there. */
const SCROLL_DELAY_MS = 50;

/** Goes to a record that was made on this phone. One that a colleague makes leaves the list where it is. */
function useScrollToCreated(list: { current: WindowedListHandle<ModularFolderRow> | null }, ordered: ModularFolder[]) {
  // Starts as the first list, so the effect's first run compares it with itself and does nothing.
  const before = useRef(ordered);
  useEffect(() => {
    // The old length is read before the ref is overwritten, and the ref is overwritten before any
    // return, so each change is compared with the list just before it.
    const { length } = before.current;
    before.current = ordered;
    // Three cases stay put: a list that was empty, one that didn't grow, and one whose first
    // record doesn't carry the incrementalId -1. Going from 4 to 5 records with such a record on
    // top scrolls; going from 0 to 5, as when a list first arrives, doesn't.
    if (length === 0 || ordered.length <= length || ordered[0]?.incrementalId !== -1) return;
    const timer = setTimeout(() => list.current?.scrollToTop(true), SCROLL_DELAY_MS);
    // Clears a pending scroll when the list changes again or the component goes away.
    return () => clearTimeout(timer);
  }, [list, ordered]);
}

/**
 * The header is part of the scrolling list and isn't drawn when there are no rows. The footer
 * stands below the list and is drawn either way.
 */
type ModularFolderListProps = {
  roomId: string;
  schemaId: string;
  /** Those to show. */
  folders: ModularFolders;
  /**
   * With no rows this shows a loader in place of the empty state; with rows it adds a small loader
   * on top of them.
   */
  isLoading: boolean;
  /** Where only some show, their order is not to be changed. */
  isFiltered: boolean;
  header?: ReactNode;
  footer: ReactNode;
};

/** The records of one kind in a room: what is still to be done, and below it what is finished. */
export function ModularFolderList(props: ModularFolderListProps) {
  const { roomId, schemaId, folders, isLoading, isFiltered, header, footer } = props;
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const navigationService = useNavigationService();
  const list = useRef<WindowedListHandle<ModularFolderRow>>(null);
  // A ref and not state: the layout writes it and the gesture hook reads it, and a new height
  // needs no drawing.
  const viewHeight = useRef(0);
  const [isFinishedOpen, setFinishedOpen] = useState(true);
  const isSelecting = useIsModularFoldersSelectionEnabled();
  const select = useOnSelectModularFolder();

  // The keys of three columns that the rows are built with. The highlighted one is also the column
  // that the checkbox of a card edits.
  const highlighted = useSelector(selectSchemaHighlightedColumnKey(schemaId));
  const user = useSelector(selectSchemaFirstColumnKeyOfType(schemaId, 'user'));
  const date = useSelector(selectSchemaFirstColumnKeyOfType(schemaId, 'date'));
  // Memoized for more than speed: the scroll effect above depends on this array's identity and
  // would run on every render if it were built anew.
  const ordered = useMemo(() => orderFolders(folders), [folders]);
  const rows = useMemo(
    () => buildModularFolderRows(ordered, { highlighted, user, date }, isFinishedOpen),
    [ordered, highlighted, user, date, isFinishedOpen],
  );
  // Shown only once loading is over: a search that finds nothing reads differently from a schema
  // that has no records.
  const nothing = isFiltered ? <NoResultFooter /> : <EmptyState type="modularFolders" />;
  // Whether the list is empty is decided from rows, while the list draws steadyRows. The touch
  // handlers go on the view around the list, and a scroll calls the cancel handler as well.
  const [steadyRows, touches] = useSteadyWhileTouched(rows);
  useScrollToCreated(list, ordered);
  useKeptPhotos(ordered);

  const { contextMenu, openContextMenu } = useModularFolderContextMenu(roomId, schemaId, 'card');
  // The guard calls back with the record's id and the value to set. Without a highlighted column
  // there is nothing to write to, so the edit is dropped.
  const { checkboxGuard, openCheckboxGuard } = useCheckboxGuard(schemaId, (id, value) => {
    if (!highlighted) return;
    const properties = [[highlighted, { columnType: 'checkbox', value }]] as const;
    dispatch(OfflineModularFolderActions.edit({ editions: [{ id, properties }] }));
  });
  // Holding opens the context menu and can turn into a move. It is off during a selection, and in
  // a filtered list a record can be held but not moved, as its neighbours there aren't its real
  // ones.
  const { gesture, travel, held, place } = useHeldRow({
    list,
    height: viewHeight,
    disabled: isSelecting,
    isMovable: !isFiltered,
    onHold: openContextMenu,
    onMove(modularFolderId, { id, isBehind }) {
      // The moved record is taken out first, so that it can't be found as its own neighbour and
      // the positions are those of the list without it.
      const others = ordered.filter((record) => record.id !== modularFolderId);
      // The move is stored as the record to come after. With A, B, C, D and A dropped on C, the
      // others are B, C, D and C is at 1: behind C gives C, before C gives index 0, B. Before the
      // first one gives index -1, hence undefined: no record goes before it.
      const afterModularFolderId = others[others.findIndex((record) => record.id === id) - (isBehind ? 0 : 1)]?.id;
      const reorderedIds = placeFolder(ordered, modularFolderId, afterModularFolderId);
      dispatch(OfflineModularFolderActions.reorder({ roomId, modularFolderId, afterModularFolderId, reorderedIds }));
    },
  });

  const open = useCallback(
    (folderId: string) => {
      // Before navigating, so that a keyboard left open by the search or the quick creator doesn't
      // stay over the details.
      dismissNativeKeyboard();
      navigationService.navigate('ModularFolderDetails', { roomId, schemaId, folderId });
    },
    [navigationService, roomId, schemaId],
  );
  // Card heights grow with the user's text size, so a new scale makes a new heightOf and the rows
  // are measured again.
  const fontScale = useFontScale();
  const heightOf = useCallback(
    (row: ModularFolderRow) =>
      row.kind === 'record' ? getModularFolderCardHeight(fontScale, row.hasDescription) : FINISHED_TITLE_HEIGHT,
    [fontScale],
  );
  // Only the id is a dependency of renderRow, so changes to the rest of held don't make a new
  // function and redraw the rows.
  const heldId = held?.id;
  const renderRow = useCallback(
    (row: ModularFolderRow) => {
      if (row.kind === 'finished') {
        // With three finished records the title reads as the translated word followed by ( 3 ).
        const title = `${t('finished')} ( ${row.count} )`;
        return <CollapseLine title={title} isOpen={isFinishedOpen} action={setFinishedOpen} />;
      }
      // During a selection a press on the card selects it instead of opening it. The held row
      // keeps its place at low opacity while its copy moves above.
      return (
        <View style={[styles.row, row.id === heldId && styles.left]}>
          <ModularFolderItem
            schemaId={schemaId}
            modularFolderId={row.id}
            hasDescription={row.hasDescription}
            onClickCard={isSelecting ? select : open}
            onClickLeftIcon={openCheckboxGuard}
          />
        </View>
      );
    },
    [t, isFinishedOpen, schemaId, isSelecting, select, open, openCheckboxGuard, heldId],
  );
  // Reads the shared value inside the animated style, so the copy follows the finger without a
  // React render for each movement.
  const heldStyle = useAnimatedStyle(() => ({ transform: [{ translateY: travel.get() }] }));
  return (
    <View style={styles.fill}>
      {rows.length === 0 ? (
        <View style={styles.empty}>{isLoading ? <Preloader transparent /> : nothing}</View>
      ) : (
        <GestureDetector gesture={gesture} touchAction="pan-y">
          <View
            ref={touchClaims.area}
            collapsable={false}
            style={styles.list}
            onLayout={({ nativeEvent }) => {
              viewHeight.current = nativeEvent.layout.height;
            }}
            {...touches}
          >
            <WindowedList
              ref={list}
              nativeID="modularFolders-list"
              rows={steadyRows}
              keyOf={getRowKey}
              heightOf={heightOf}
              renderRow={renderRow}
              header={
                <>
                  {/* Those that the phone has may be a few of many. */}
                  {isLoading && <Preloader transparent size="small" style={styles.loading} />}
                  {header}
                </>
              }
              onScroll={touches.onTouchCancel}
            />
            {held && (
              <Animated.View
                testID="held-modularFolder"
                style={[styles.held, { top: held.top, height: held.height }, heldStyle]}
              >
                <ModularFolderItem schemaId={schemaId} modularFolderId={held.id} hasDescription={held.hasDescription} />
              </Animated.View>
            )}
            {place && <View style={[styles.place, { top: place.at - 2 }]} />}
          </View>
        </GestureDetector>
      )}
      {footer}
      {contextMenu}
      {checkboxGuard}
    </View>
  );
}

/**
 * The held copy and the drop mark take no touches, so they don't get in the way of the gesture
 * beneath. The mark is 4 high and drawn 2 above its position, which centres it on the border: at
 * 200 it covers 198 to 202.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  list: { flex: 1, overflow: 'hidden' },
  empty: { flex: 1, justifyContent: 'center' },
  loading: { padding: Spacing.S8 },
  row: { ...styleObject.borderBottom, flex: 1 },
  left: { opacity: 0.3 },
  place: {
    position: 'absolute',
    left: Spacing.S8,
    right: Spacing.S8,
    height: 4,
    borderRadius: 2,
    backgroundColor: ColorStyle.ACTION_CTA,
    pointerEvents: 'none',
  },
  held: {
    position: 'absolute',
    left: 0,
    right: 0,
    pointerEvents: 'none',
    boxShadow: '0px 4px 14px rgba(0, 0, 0, 0.25)',
  },
});
