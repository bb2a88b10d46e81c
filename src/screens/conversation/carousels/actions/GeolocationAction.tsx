import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { copyGeolocationToClipboard, shareGoogleMapsGeolocation } from 'shared/components/share';
import type { ImageAttachment, VideoAttachment } from 'shared/core/domain/attachment';
import { CarouselIconButton, LegacyActionSheet } from 'shared/uiKit';
import { openItinerary } from './openItinerary';

type GeolocationActionProps = { roomId: string; attachment: ImageAttachment | VideoAttachment };

/** Leads to where the photo or film was taken. */
export function GeolocationAction({ roomId, attachment: { type, geolocation } }: GeolocationActionProps) {
  const { t } = useTranslation();
  const [isOpen, setOpen] = useState(false);
  if (!geolocation) return null;
  const getDirections = () => openItinerary(geolocation.coords, { roomId, source: 'media_viewer' });
  if (type === 'video') {
    return (
      <CarouselIconButton icon="navigation-pointer-01" accessibilityLabel={t('openMap')} onPress={getDirections} />
    );
  }
  const logFailure = (error: unknown) => console.error('Geolocation ::', error);
  return (
    <>
      <CarouselIconButton icon="marker-pin-01" accessibilityLabel={t('openMap')} onPress={() => setOpen(true)} />
      <LegacyActionSheet
        open={isOpen}
        onClose={() => setOpen(false)}
        options={[
          { label: t('itinerary'), icon: 'navigation-pointer-01', onPress: getDirections },
          {
            label: t('shareGeolocation'),
            icon: 'share-02',
            onPress: () => void shareGoogleMapsGeolocation(geolocation).catch(logFailure),
          },
          {
            label: t('copyGeolocation'),
            icon: 'copy-06',
            onPress: () => void copyGeolocationToClipboard(geolocation).catch(logFailure),
          },
        ]}
      />
    </>
  );
}
