/*
 * Draws the documents part of a room's page: a card that leads to the gallery of all documents,
 * the room's root folders, and a header button that adds another one. The hook for adding owns
 * both dialogs and hands back three things that belong together: the action for the button, the
 * ref that the button has to carry as the sheet's anchor, and the element that renders the dialogs
 * from within the folder list. The list and the sheet read the root folders through the same
 * selector, so both see the same folders.
 */
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { View } from 'react-native';
import { useSelector } from 'react-redux';
import { ActionCard } from 'shared/components/actionCard';
import { AddDirectoryFlow, DetailGroup, DirectoryList } from 'shared/components/directory';
import { useLoader } from 'shared/components/loader';
import { DetailsSection, SectionHeader, SectionHeaderLabelButton } from 'shared/components/modular/details';
import { ROOT_DIRECTORY_ID } from 'shared/core/domain/directory';
import { DirectorySelectors } from 'shared/core/modules/directory';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';
import { selectPoolByRoomId } from 'shared/core/modules/room';
import { selectCurrentContextAtLeastStandardOrSuperadmin } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import { useNavigationService } from 'src/navigation';
import { AddDirectoryActionSheet } from './AddDirectoryActionSheet';
import { useAiDirectorySettings } from './useAiDirectorySettings';

/** More would push what else the room keeps out of sight. */
const SHOWN_FOLDERS = 8;

function DocumentGalleryActionCard({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  // Until the store has loaded the room's media, the card shows no number, since a 0 would look
  // like a room without documents.
  const isCounted = useSelector(MiniMediaSelectors.selectAreMiniMediasLoaded(roomId));
  const count = useSelector(MiniMediaSelectors.selectMiniMediasCount(roomId, ['document']));
  return (
    <ActionCard
      text={t('worksiteFolder.allDocuments')}
      iconName="file-04"
      description={isCounted ? String(count) : undefined}
      showBracket
      action={() => navigationService.navigate('DocumentGallery', { roomId })}
    />
  );
}

/** Where a folder is added: by its name, or first by a choice of names where the pool suggests some. */
function useAddDirectory(roomId: string) {
  const pool = useSelector(selectPoolByRoomId(roomId));
  // Guests may add folders, but don't get to read what the pool suggests.
  const isColleague = useSelector(selectCurrentContextAtLeastStandardOrSuperadmin);
  // `=== true` also turns a pool that isn't in the store into false, so the button then goes
  // straight to the name form.
  const hasCategories = isColleague && pool?.aiDirectoryEnabled === true;
  const [isWanted, setWanted] = useState(false);
  const [isNaming, setNaming] = useState(false);
  const anchor = useRef<View>(null);
  const { loaderId, loading } = useLoader({ prefix: 'addRootDirectoryFromWorksiteFolder' });
  const sheet = AddDirectoryActionSheet.use({
    anchor,
    poolId: pool?.id ?? '',
    roomId,
    parentDirectoryId: ROOT_DIRECTORY_ID,
    categories: useAiDirectorySettings(pool?.id, !hasCategories || !isWanted),
    directories: useSelector(DirectorySelectors.selectRootDirectories(roomId)),
    // The sheet's way to a name of one's own: it ends in the same form that opens at once where
    // nothing is suggested.
    onOpenNewDirectorySheet: () => setNaming(true),
  });
  function add(): void {
    // The first press starts the subscription to the suggested names. Their hook skips while
    // `!hasCategories || !isWanted`: for a colleague in a pool with suggestions that turns from
    // true to false here, for a guest it stays true. Nothing sets this back, so later presses find
    // the names already there. On the first press the sheet may open before they arrive, with an
    // empty list.
    setWanted(true);
    if (hasCategories) sheet.open();
    else setNaming(true);
  }
  const element = (
    <>
      <AddDirectoryFlow
        open={isNaming}
        onClose={() => setNaming(false)}
        roomId={roomId}
        parentId={ROOT_DIRECTORY_ID}
        loaderId={loaderId}
        loading={loading}
      />
      {sheet.element}
    </>
  );
  return { add, anchor, element };
}

/** A room's documents: all of them, and its folders. */
export function DocumentSection({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  const directories = useSelector(DirectorySelectors.selectRootDirectories(roomId));
  const { add, anchor, element } = useAddDirectory(roomId);

  function openDirectory(directoryId: string): void {
    navigationService.navigate('RoomDirectory', { roomId, directoryId });
    // The event needs the folder's name and depth. A folder that has left the root list is still
    // opened, but not tracked.
    const directory = directories.find(({ id }) => id === directoryId);
    if (!directory) return;
    trackEvent({
      eventName: 'Click On Directory',
      room_id: roomId,
      directory_id: directoryId,
      directory_name: directory.name,
      directory_level: directory.depth,
    });
  }
  return (
    <DetailsSection>
      <SectionHeader title={t('documents')} titleElementId="room-directory-section">
        <SectionHeaderLabelButton ref={anchor} label={t('add')} onPress={add} />
      </SectionHeader>
      <DetailGroup>
        <DocumentGalleryActionCard roomId={roomId} />
        <DirectoryList
          roomId={roomId}
          directoryId={ROOT_DIRECTORY_ID}
          directories={directories}
          onPressDirectory={openDirectory}
          newDirectoryElement={element}
          cropListSize={SHOWN_FOLDERS}
        />
      </DetailGroup>
    </DetailsSection>
  );
}
