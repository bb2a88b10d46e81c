/*
 * Gives the selected photos of a room their actions, with sharing in front and the rest under
 * "more".
 */
import { useTranslation } from 'react-i18next';
import { SelectionFooter, useGalleryFooterActions } from '../selection';

export function PhotoGallerySelectionFooter({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  // The source must be the one PhotoGallery selects under, or the actions would miss its photos.
  const selection = { roomId, selectionSource: 'photoGallery' } as const;
  const { onShare, onForward, onAttach, onDownload } = useGalleryFooterActions(selection);
  return (
    <SelectionFooter
      {...selection}
      options={[{ label: t('share'), icon: 'share-02', onPress: onShare }]}
      moreOptions={[
        { label: t('forwardMessage'), icon: 'corner-up-right', onPress: onForward },
        { label: t('attachTo'), icon: 'flag-03', onPress: onAttach },
        { label: t('download'), icon: 'download-01', onPress: onDownload },
      ]}
    />
  );
}
