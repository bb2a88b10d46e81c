/*
 * Lays out a room's photos in lines under month headings and lets them be opened or selected. The
 * width is measured first, then sortGallery turns photos, constraints and width into months of
 * lines and a flat list of the photos. The months feed the list, and the flat list gives the
 * carousel its order. Selection is kept in the store under the room and "photoGallery", and goes
 * down to headings and photos as props.
 */
import { useCallback, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { MiniImage } from 'shared/core/domain/miniMedia';
import { selectIsLoading } from 'shared/core/modules/loader';
import { getDownloadMediaLoadingId, getShareMediaLoadingId } from 'shared/core/modules/media';
import { selectors } from 'shared/core/modules/message';
import { MiniMediaStateActions } from 'shared/core/modules/miniMedia';
import { type ColorValue, Spacing, Text } from 'shared/uiKit';
import { useAndroidBackHandler, useLatest, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { SelectableMonth, useMonthHeaderHeight } from '../MonthHeader';
import { SectionListWithEmptyState } from '../SectionListWithEmptyState';
import { useMediaSelectionContext } from '../selection';
import { useLiveMiniMedias } from '../useLiveMiniMedias';
import {
  DEFAULT_PHOTO_GALLERY_CONSTRAINTS,
  type GalleryConstraints,
  MARGIN_BETWEEN_IMAGES,
  type PhotoLine,
  type PhotoMonth,
  sortGallery,
} from './layout';
import { ITEM_MIN_HEIGHT, PhotoListItem } from './PhotoListItem';

type PhotoGalleryProps = {
  roomId: string;
  medias: readonly MiniImage[];
  imageHeights?: GalleryConstraints;
  /** In "selection" a tap selects. By default it opens the photo. */
  mode?: 'default' | 'selection';
  /** Of the months' names, which photos pass below. */
  backgroundColor?: ColorValue;
  /** Says that the room has other photos too. */
  areMediaFiltered?: boolean;
};

/**
 * A line has no id of its own, so those of its photos are joined: "a,b" for a and b. When a new
 * width groups the photos differently, the keys change too.
 */
const keyOfLine = ({ images }: PhotoLine) => images.map(({ id }) => id).join();
/**
 * Must agree with the height that is really drawn: PhotoListItem never gets lower than
 * ITEM_MIN_HEIGHT, even when the line's own height is less. The margin below the line is counted
 * in.
 */
const getLineHeight = ({ lineHeight }: PhotoLine) => Math.max(lineHeight, ITEM_MIN_HEIGHT) + MARGIN_BETWEEN_IMAGES;
/**
 * Flattens a month's lines, since its heading selects by message and knows nothing of lines.
 */
const getMessageIds = ({ data }: PhotoMonth) => data.flatMap(({ images }) => images.map(({ messageId }) => messageId));

/** Computed anew only for other photos, constraints or another width. */
export const useSortedGallery = (medias: readonly MiniImage[], constraints: GalleryConstraints, usableWidth: number) =>
  useMemo(() => sortGallery(medias, constraints, usableWidth), [medias, constraints, usableWidth]);

/** The photos of a room by month. */
export function PhotoGallery({
  roomId,
  medias,
  imageHeights = DEFAULT_PHOTO_GALLERY_CONSTRAINTS,
  mode = 'default',
  backgroundColor = 'BACKGROUND_LIGHT',
  areMediaFiltered = false,
}: PhotoGalleryProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { bottom } = useSafeAreaInsets();
  // Stays 0 until the first layout, when onLayout reports the real width.
  const [width, setWidth] = useState(0);
  // The lines are reckoned for S16 less than the measured width. Before the first layout that
  // makes a negative number, so the result means nothing yet.
  const { sortedMonths, sortedMedias } = useSortedGallery(medias, imageHeights, width - Spacing.S16);
  useLiveMiniMedias(roomId);

  const { selection } = useSelector(selectors.selectMessageSelection(roomId, 'photoGallery'));
  const context = useMediaSelectionContext({ roomId, medias, type: 'image' });
  const { allowSelection, isSelecting, handleSelect, handleClearSelection } = context;
  const isDownloading = useSelector(selectIsLoading(getDownloadMediaLoadingId(roomId)));
  const isSharing = useSelector(selectIsLoading(getShareMediaLoadingId(roomId)));
  // While photos are downloaded or shared, the selection they were taken from can't be changed on
  // the photos.
  const isBusy = isDownloading || isSharing;
  // While selecting, the back button clears the selection, and returning true tells Android that
  // the press has been dealt with. Otherwise false is passed in place of a handler.
  useAndroidBackHandler(
    isSelecting &&
      (() => {
        handleClearSelection();
        return true;
      }),
  );

  const select = useCallback(
    (messageId: string, isSelected: boolean) => handleSelect([messageId], isSelected),
    [handleSelect],
  );
  // Lets press read the newest order without depending on it, so that new photos don't give every
  // item another onPress.
  const latestMedias = useLatest(sortedMedias);
  const press = useCallback(
    (messageId: string) => {
      // Reached only for items that don't flip the selection themselves.
      if (mode === 'selection') return select(messageId, true);
      // Message ids in the order shown, across all months, for the carousel to go through.
      const mediaIds = latestMedias.current.map((media) => media.messageId);
      dispatch(MiniMediaStateActions.openMiniMediaCarousel({ roomId, messageId, mediaIds }));
    },
    [dispatch, roomId, mode, select, latestMedias],
  );

  const areCheckboxesShown = mode === 'selection' || isSelecting;
  // Depends on the selection, so each change draws the lines again. The items are memoized and get
  // plain booleans, which spares those whose state is the same.
  const renderLine = useCallback(
    ({ lineHeight, images }: PhotoLine) => (
      <View style={styles.line}>
        {images.map((image) => (
          <PhotoListItem
            key={image.id}
            image={image}
            imageHeight={lineHeight}
            shouldDisplayCheckbox={areCheckboxesShown}
            allowSelection={allowSelection}
            selected={allowSelection && image.messageId in selection}
            disabled={isBusy}
            onPress={press}
            onSelect={select}
          />
        ))}
      </View>
    ),
    [areCheckboxesShown, allowSelection, selection, isBusy, press, select],
  );
  // The heading needs the whole selection to compare it with the ids of its month.
  const renderMonth = useCallback(
    (month: PhotoMonth) => (
      <SelectableMonth
        section={month}
        messageIds={getMessageIds(month)}
        selection={selection}
        backgroundColor={backgroundColor}
        onSelect={handleSelect}
      />
    ),
    [selection, backgroundColor, handleSelect],
  );

  // The empty state waits for a width, as there is no layout to judge before it. It is also
  // withheld for filtered photos, because the room does have others.
  return (
    <View style={styles.gallery} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <SectionListWithEmptyState
        type="photos"
        isEmptyStateEnabled={!areMediaFiltered && width > 0}
        sections={sortedMonths}
        keyExtractor={keyOfLine}
        getItemHeight={getLineHeight}
        sectionHeaderHeight={useMonthHeaderHeight()}
        renderItem={renderLine}
        renderSectionHeader={renderMonth}
        header={
          mode === 'default' &&
          areMediaFiltered && (
            <Text size="SMALL" style={styles.filtered}>
              {t('filteredMapMedias')}
            </Text>
          )
        }
        footer={<View style={{ height: bottom }} />}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  gallery: { flex: 1 },
  line: { flexDirection: 'row', gap: MARGIN_BETWEEN_IMAGES },
  filtered: { textAlign: 'center', paddingTop: Spacing.S8 },
});
