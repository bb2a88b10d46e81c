/*
 * Offers what can be done with the place where a photo or film was taken. A film with a place gets
 * a button that opens the map app at once, while a photo gets a sheet with more choices. Whether
 * the place can be changed depends on `onLocationChange` alone: without it, neither the option nor
 * the editor's panel is rendered.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { openItinerary, useLocationEditor } from 'shared/components/place';
import { copyGeolocationToClipboard, shareGoogleMapsGeolocation } from 'shared/components/share';
import type { ImageAttachment, VideoAttachment } from 'shared/core/domain/attachment';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { type ActionSheetOptionRecord, CarouselIconButton, LegacyActionSheet } from 'shared/uiKit';

type GeolocationActionProps = {
  roomId: string;
  attachment: ImageAttachment | VideoAttachment;
  /** For whoever may change where a photo was taken. */
  onLocationChange?: (geolocation?: Geolocation) => void;
};

const logFailure = (error: unknown) => console.error('Geolocation ::', error);

/** Leads to where the photo or film was taken. */
export function GeolocationAction({ roomId, attachment, onLocationChange }: GeolocationActionProps) {
  const { t } = useTranslation();
  const { type, geolocation, original } = attachment;
  const [isOpen, setOpen] = useState(false);
  const context = { roomId, source: 'media_viewer' };
  // Called for films too, since a hook can't stand behind the branches below. Only a photo has a
  // picture of its own to give as thumbnail.
  const { editLocation, LocationEditorPanel } = useLocationEditor({
    panelName: 'MediaViewerLocationEditor',
    context,
    geolocation,
    thumbnailUrl: type === 'image' ? original.downloadUrl : undefined,
    onLocationChange,
  });
  const edit: ActionSheetOptionRecord = { label: t('editLocation'), icon: 'marker-pin-04', onPress: editLocation };

  // A film never gets the editor here, so without a place there is nothing to offer.
  if (type === 'video') {
    return geolocation ? (
      <CarouselIconButton
        icon="navigation-pointer-01"
        accessibilityLabel={t('openMap')}
        onPress={() => openItinerary(geolocation.coords, context)}
      />
    ) : null;
  }
  // For a photo, four cases are left. Neither place nor handler: no button. A handler but no
  // place: the button opens the editor directly. A place but no handler: the sheet has three
  // options. Both: it has four, with editing in second position.
  if (!geolocation && !onLocationChange) return null;
  return (
    <>
      <CarouselIconButton
        icon="marker-pin-01"
        accessibilityLabel={t('openMap')}
        onPress={geolocation ? () => setOpen(true) : editLocation}
      />
      {geolocation && (
        <LegacyActionSheet
          open={isOpen}
          onClose={() => setOpen(false)}
          options={[
            {
              label: t('itinerary'),
              icon: 'navigation-pointer-01',
              onPress: () => openItinerary(geolocation.coords, context),
            },
            ...(onLocationChange ? [edit] : []),
            {
              label: t('shareGeolocation'),
              icon: 'share-02',
              // Nobody waits for the promise, so a failure has to be caught here.
              onPress: () => void shareGoogleMapsGeolocation(geolocation).catch(logFailure),
            },
            {
              label: t('copyGeolocation'),
              icon: 'copy-06',
              onPress: () => void copyGeolocationToClipboard(geolocation).catch(logFailure),
            },
          ]}
        />
      )}
      {onLocationChange && LocationEditorPanel}
    </>
  );
}
