/*
 * Offers to save a photo or film to the phone's gallery, to share the file, or to share its place.
 * The button goes through the local copy: the sheet opens once the file is on the device, and
 * until then the button shows that it is waiting. The choices in the sheet all belong to that one
 * file.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { type LocalCopy, useOnceThere } from 'shared/components/fileRows';
import { shareFile, shareGoogleMapsGeolocation } from 'shared/components/share';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { galleryHandler } from 'shared/core/files';
import { showSuccess } from 'shared/core/modules/alert';
import { CarouselIconButton, LegacyActionSheet } from 'shared/uiKit';

type ShareActionProps = {
  copy: LocalCopy;
  geolocation?: Geolocation;
};

/** Keeps the photo or film on the phone, or hands it on. */
export function ShareAction({ copy, geolocation }: ShareActionProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const [isOpen, setOpen] = useState(false);
  // The sheet is opened by the callback and not by the press itself, because its options need the
  // path of the file.
  const { press, isAwaited } = useOnceThere(copy, () => setOpen(true));
  const { path } = copy;
  // The success message depends on the result: when the gallery handler reports that nothing was
  // saved, none appears.
  const save = async (location: string) => {
    if (await galleryHandler.saveToGallery(location)) dispatch(showSuccess({ title: t('mediaSavedInAlbum') }));
  };
  const logFailure = (error: unknown) => console.error('Share ::', error);
  return (
    <>
      <CarouselIconButton icon="share-02" accessibilityLabel={t('share')} onPress={press} isLoading={isAwaited} />
      {path && (
        <LegacyActionSheet
          open={isOpen}
          onClose={() => setOpen(false)}
          title={t('options')}
          options={[
            { label: t('saveMedia'), icon: 'download-02', onPress: () => void save(path) },
            {
              label: t('share'),
              icon: 'share-02',
              onPress: () => void shareFile({ remoteOrLocalUrl: path }).catch(logFailure),
            },
            ...(geolocation
              ? [
                  {
                    label: t('shareGeolocation'),
                    icon: 'share-02' as const,
                    // Shares a link to the place and not the file, so this option is there only if
                    // the attachment has one.
                    onPress: () => void shareGoogleMapsGeolocation(geolocation).catch(logFailure),
                  },
                ]
              : []),
          ]}
        />
      )}
    </>
  );
}
