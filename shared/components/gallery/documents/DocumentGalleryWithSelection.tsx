/*
 * Puts the document gallery on a page together with its selection footer and the flows for
 * attaching and forwarding. The parts aren't wired to one another: they meet in the selection that
 * is kept for the room under "documentGallery", so all of them must name the same room and source.
 * The footer's actions work on that selection, and both flows call handleCloseFlow when they
 * close.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { AttachMessageSelectionFlow } from 'shared/components/attach';
import { ForwardMessageSelectionFlow } from 'shared/components/forward';
import type { MiniDocument } from 'shared/core/domain/miniMedia';
import { ColorStyle, Preloader, Spacing } from 'shared/uiKit';
import { SelectionFooter, SharingPreloader, useGalleryFooterActions, useMediaSelectionContext } from '../selection';
import { DocumentGallery } from './DocumentGallery';

/**
 * Offers sharing directly and the other actions under "more". The handlers all come from one hook,
 * which is told whose selection they are for.
 */
function DocumentGallerySelectionFooter({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  // "as const" keeps the source a literal type instead of a plain string. The same object serves
  // the hook and the footer, so the two can't differ.
  const selection = { roomId, selectionSource: 'documentGallery' } as const;
  const { onShare, onForward, onDownload, onAttach } = useGalleryFooterActions(selection);
  return (
    <SelectionFooter
      {...selection}
      options={[{ label: t('share'), icon: 'share-02', onPress: onShare }]}
      moreOptions={[
        { label: t('download'), icon: 'download-01', onPress: onDownload },
        { label: t('forwardMessage'), icon: 'corner-up-right', onPress: onForward },
        { label: t('attachTo'), icon: 'flag-03', onPress: onAttach },
      ]}
    />
  );
}

type DocumentGalleryWithSelectionProps = {
  roomId: string;
  medias: readonly MiniDocument[];
  /** Until they have arrived. */
  isLoading?: boolean;
};

/** The documents with what can be done with those that are selected. */
export function DocumentGalleryWithSelection(props: DocumentGalleryWithSelectionProps) {
  const { roomId, medias, isLoading = false } = props;
  // Takes the same room, documents and type as the call inside DocumentGallery, and must go on
  // doing so to be about the same selection.
  const { handleCloseFlow } = useMediaSelectionContext({ roomId, medias, type: 'document' });
  return (
    <View style={styles.page}>
      <View style={styles.content}>
        <DocumentGallery roomId={roomId} medias={medias} isEmptyStateEnabled={!isLoading} />
        {isLoading && <Preloader absoluteFill backgroundColor="BACKGROUND_LIGHT" />}
        <SharingPreloader roomId={roomId} />
      </View>
      <DocumentGallerySelectionFooter roomId={roomId} />
      <AttachMessageSelectionFlow roomId={roomId} selectionSource="documentGallery" onClose={handleCloseFlow} />
      <ForwardMessageSelectionFlow roomId={roomId} selectionSource="documentGallery" onClose={handleCloseFlow} />
    </View>
  );
}

/**
 * The preloader fills only the content, so the footer below stays uncovered.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { flex: 1, paddingLeft: Spacing.S16, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
});
