/*
 * Picks a header by the location in the map's context and hands onBack down to the close button.
 * The home header puts a search row with a filter button under its title; the others take an id
 * from the context, look up a name in the store and put it into a translated title. An id exists
 * only for its own location, so the switch has to narrow the context before one is read.
 */
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { MapContext } from 'shared/components/map/mapButton';
import { HeaderFilterButton, RoomSearchHeader } from 'shared/components/roomFilters';
import { ModularFolderSelectors } from 'shared/core/modules/modularFolder';
import { selectRoomTitle } from 'shared/core/modules/room';
import { selectSchemaName } from 'shared/core/modules/schema';
import { DefaultLayoutHeader, HeaderIconButton, HeaderSide } from 'shared/uiKit';

type HeaderProps = { onBack: () => void };

/**
 * With isFirstOfTwo another row follows below, so the bar gives up its divider and its fixed
 * height.
 */
type TitleBarProps = HeaderProps & { title: string; isFirstOfTwo?: boolean };

function TitleBar({ title, isFirstOfTwo = false, onBack }: TitleBarProps) {
  const { t } = useTranslation();
  return (
    <DefaultLayoutHeader
      noDivider={isFirstOfTwo}
      noFixedHeight={isFirstOfTwo}
      headerTitle={title}
      headerLeft={
        <HeaderSide>
          <HeaderIconButton icon="x-close" accessibilityLabel={t('close')} onPress={onBack} />
        </HeaderSide>
      }
    />
  );
}

/** What is looked for here stays looked for in the list of rooms, and the other way round. */
function MapHomeHeader({ onBack }: HeaderProps) {
  const { t } = useTranslation();
  return (
    <>
      <TitleBar isFirstOfTwo title={t('mapHeader.rooms')} onBack={onBack} />
      <RoomSearchHeader
        headerRight={
          <HeaderSide>
            <HeaderFilterButton id="rooms-filter" />
          </HeaderSide>
        }
      />
    </>
  );
}

function MapSchemaHeader({ schemaId, onBack }: HeaderProps & { schemaId: string }) {
  const { t } = useTranslation();
  // Without a name in the store the title is still built, with an empty string in the place of the
  // name.
  const schemaName = useSelector(selectSchemaName(schemaId)) ?? '';
  return <TitleBar title={t('mapHeader.schema', { schemaName })} onBack={onBack} />;
}

function MapRoomHeader({ roomId, onBack }: HeaderProps & { roomId: string }) {
  const { t } = useTranslation();
  const roomName = useSelector(selectRoomTitle(roomId)) ?? '';
  return <TitleBar title={t('mapHeader.room', { roomName })} onBack={onBack} />;
}

function MapModularFolderHeader({ folderId, onBack }: HeaderProps & { folderId: string }) {
  const { t } = useTranslation();
  const folderName = useSelector(ModularFolderSelectors.selectModularFolderTitle(folderId));
  return <TitleBar title={t('mapHeader.modularFolder', { folderName })} onBack={onBack} />;
}

/** Names what the map shows. */
export function MapHeader({ context, onBack }: HeaderProps & { context: MapContext }) {
  switch (context.location) {
    case 'Home':
      return <MapHomeHeader onBack={onBack} />;
    case 'ModularFolders':
      return <MapSchemaHeader schemaId={context.schemaId} onBack={onBack} />;
    case 'ModularFolderDetails':
      return <MapModularFolderHeader folderId={context.folderId} onBack={onBack} />;
    // Both places belong to a room, so they share a header, and roomId is all that it needs from
    // either.
    case 'Conversation':
    case 'PhotoGallery':
      return <MapRoomHeader roomId={context.roomId} onBack={onBack} />;
  }
}
