import { type ComponentProps, type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from 'react-redux';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { type SectionLockInfo, ZSchemaRemarkableColumns } from 'shared/core/domain/schema';
import { getExistingRoomRecordField, type RoomSlice, selectRoom } from 'shared/core/modules/room';
import { trackEvent } from 'shared/core/runtime/analytics';
import { SlidePanel } from 'shared/uiKit';
import type { PlaceContext } from '../openItinerary';
import { EditLocationPanel } from './EditLocationPanel';
import { EditLocationSheet } from './EditLocationSheet';

type LocationEditorOptions = {
  panelName: string;
  geolocation?: Geolocation;
  context: PlaceContext;
  /** Of the photo whose place it is. */
  thumbnailUrl?: string;
  portalHostname?: string;
  slideDirection?: ComponentProps<typeof SlidePanel>['direction'];
  isOnlyEditable?: boolean;
  /** Gets nothing once the place is deleted. */
  onLocationChange?: (geolocation?: Geolocation) => void;
  sectionLockInfo?: SectionLockInfo;
  title?: string;
  /** In place of the other title, while a place that was there is being changed. */
  editTitle?: string;
};

type LocationEditor = {
  editLocation: () => void;
  /** To be put anywhere in the caller's own drawing. */
  LocationEditorPanel: ReactNode;
  /** In place of the panel, on wide screens. */
  LocationEditorSheet: ReactNode;
};

/** Lets somebody choose, change or take away a place, on a panel over the screen. */
export function useLocationEditor(options: LocationEditorOptions): LocationEditor {
  const { panelName, context, onLocationChange, isOnlyEditable = true } = options;
  const { t } = useTranslation();
  // Every photo of a conversation may have an editor: none is there before it's needed.
  const [panel, setPanel] = useState<'open' | 'closed'>();
  const close = () => setPanel('closed');
  const { getState } = useStore<RoomSlice>();

  function change(geolocation?: Geolocation): void {
    const { roomId, source } = context;
    if (roomId) {
      const room = selectRoom(roomId)(getState());
      const title = getExistingRoomRecordField(room?.record.properties, ZSchemaRemarkableColumns.ROOM_TITLE, '');
      trackEvent({ eventName: 'Edit Photo Location', room_id: roomId, room_name: title, source });
    }
    close();
    onLocationChange?.(geolocation);
  }

  const title = options.title ?? t('addLocation');
  const editTitle = options.editTitle ?? t('editLocation');
  const sheet = EditLocationSheet.use({
    defaultValue: options.geolocation,
    thumbnailUrl: options.thumbnailUrl,
    title: options.geolocation ? editTitle : title,
    onLocationChange: change,
  });
  const editLocation = () => {
    setPanel('open');
    sheet.open();
  };
  const LocationEditorPanel = panel && (
    <SlidePanel
      name={panelName}
      direction={options.slideDirection}
      portalHostname={options.portalHostname}
      open={panel === 'open'}
      onClose={close}
    >
      <EditLocationPanel
        geolocation={options.geolocation}
        context={context}
        thumbnailUrl={options.thumbnailUrl}
        sectionLockInfo={options.sectionLockInfo}
        title={title}
        editTitle={editTitle}
        isOnlyEditable={isOnlyEditable}
        centerOnCurrentLocation
        onClose={close}
        updateGeolocation={change}
      />
    </SlidePanel>
  );
  return { editLocation, LocationEditorPanel, LocationEditorSheet: sheet.element };
}
