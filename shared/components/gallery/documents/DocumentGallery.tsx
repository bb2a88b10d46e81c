/*
 * Lists a room's documents under month headings, where they can be opened or selected. The
 * documents go through getMediaMonths, which makes sections with the newest first, and the list
 * draws a heading and cards from each section. The selection lies in the store under the room and
 * "documentGallery": headings receive it from here, while a card looks up its own state there.
 * Cards and headings both hand their changes to handleSelect.
 */
import { useCallback, useMemo } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import type { MiniDocument } from 'shared/core/domain/miniMedia';
import { selectors } from 'shared/core/modules/message';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';
import type { ColorValue } from 'shared/uiKit/theme';
import { FileCard, useFileCardHeight } from '../fileCard/FileCard';
import { SelectableMonth, useMonthHeaderHeight } from '../MonthHeader';
import { getMediaMonths, type MonthSection } from '../months';
import { SectionListWithEmptyState } from '../SectionListWithEmptyState';
import { useMediaSelectionContext } from '../selection';
import { useLiveMiniMedias } from '../useLiveMiniMedias';

type DocumentGalleryProps = {
  roomId: string;
  medias: readonly MiniDocument[];
  /** In "selection" a tap selects. By default it opens the document. */
  mode?: 'default' | 'selection';
  /** Of the months' names, which documents pass below. */
  backgroundColor?: ColorValue;
  isEmptyStateEnabled?: boolean;
};

/**
 * Keys go by id, whereas the selection goes by messageId.
 */
const getId = ({ id }: MiniDocument) => id;

/** The documents of a room by month. */
export function DocumentGallery(props: DocumentGalleryProps) {
  const { roomId, medias, mode = 'default', backgroundColor = 'BACKGROUND_LIGHT', isEmptyStateEnabled } = props;
  const { bottom } = useSafeAreaInsets();
  useLiveMiniMedias(roomId);
  // Sorts again only for another array, so a caller that builds a new one on each render loses the
  // gain.
  const months = useMemo(() => getMediaMonths(medias), [medias]);
  const { selection } = useSelector(selectors.selectMessageSelection(roomId, 'documentGallery'));
  const { isSelecting, handleSelect } = useMediaSelectionContext({ roomId, medias, type: 'document' });
  // Makes a tap select on all cards, and shows their checkboxes even where nothing is selected
  // yet.
  const forceSelection = mode === 'selection' || isSelecting;
  const cardHeight = useFileCardHeight();

  // The selection is no dependency here, because the cards read it themselves. Selecting one more
  // file therefore leaves this function, and the props of the memoized cards, as they were.
  const renderCard = useCallback(
    (media: MiniDocument) => (
      <FileCard
        media={media}
        selectionSource="documentGallery"
        forceSelection={forceSelection}
        onSelect={handleSelect}
        trackingSource="document gallery"
      />
    ),
    [forceSelection, handleSelect],
  );
  // Headings get the selection as a prop, so this one has to change with it.
  const renderMonth = useCallback(
    (month: MonthSection<MiniDocument>) => (
      <SelectableMonth
        section={month}
        messageIds={month.data.map(({ messageId }) => messageId)}
        selection={selection}
        backgroundColor={backgroundColor}
        onSelect={handleSelect}
      />
    ),
    [selection, backgroundColor, handleSelect],
  );
  return (
    <SectionListWithEmptyState
      type="documents"
      isEmptyStateEnabled={isEmptyStateEnabled}
      sections={months}
      keyExtractor={getId}
      getItemHeight={useCallback(() => cardHeight, [cardHeight])}
      sectionHeaderHeight={useMonthHeaderHeight()}
      renderItem={renderCard}
      renderSectionHeader={renderMonth}
      footer={<View style={{ height: bottom }} />}
    />
  );
}
