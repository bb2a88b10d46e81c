/*
 * Shows the documents of a room with a search field and lets some be selected. The search hook
 * narrows the documents, and that one filtered list feeds both the selection and the gallery, so
 * the two agree on what is on screen. The header takes its title and its icon from the selection.
 * Until the room's media are loaded, the gallery is shown as loading, with a network banner above
 * it.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ExplorationHeader } from 'shared/components/forward';
import { DocumentGalleryWithSelection, useMediaSelectionContext } from 'shared/components/gallery';
import { NetworkBanner } from 'shared/components/networkBanner';
import { MiniMediaSelectors } from 'shared/core/modules/miniMedia';
import { ColorStyle, HeaderIconButton } from 'shared/uiKit';
import { useAndroidBackHandler } from 'shared/uiKit/hooks';
import { keepCovered, type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';
import { useLeaveWhenLost } from 'src/screens/conversation/useLeaveWhenLost';
import { useClearSelectionOnLeaving } from './useClearSelectionOnLeaving';
import { useDocumentGallerySearch } from './useDocumentGallerySearch';

export type DocumentGalleryParams = { roomId: string };

function DocumentGalleryPage() {
  const roomId = useRouteService<DocumentGalleryParams>().getParam('roomId', '');
  useLeaveWhenLost(roomId);
  const { t } = useTranslation();
  const navigationService = useNavigationService();
  const { setSearch, filteredDocuments } = useDocumentGallerySearch(roomId);
  const areLoaded = useSelector(MiniMediaSelectors.selectAreMiniMediasLoaded(roomId));
  const selection = useMediaSelectionContext({ roomId, medias: filteredDocuments, type: 'document' });
  const { title, headerCloseIcon, isSelecting, handleClearSelection } = selection;
  useClearSelectionOnLeaving(isSelecting, handleClearSelection);
  // Going back takes two steps during a selection: the first clears it and stays, the next leaves
  // the screen. Header button and Android's back button share this, so that they behave alike.
  const goBack = () => {
    if (isSelecting) handleClearSelection();
    else navigationService.goBack();
  };
  useAndroidBackHandler(() => {
    // Returning true tells Android that the press has been dealt with. Otherwise the default would
    // follow, and the screen could close when only the selection was to be cleared.
    goBack();
    return true;
  });
  return (
    <View style={styles.screen}>
      <ExplorationHeader
        headerTitle={title}
        headerLeft={<HeaderIconButton icon={headerCloseIcon} accessibilityLabel={t('close')} onPress={goBack} />}
        placeholder={t('search')}
        onSearchText={setSearch}
      />
      {/* Says what a list is waiting for that the phone has never had. */}
      {!areLoaded && <NetworkBanner />}
      <DocumentGalleryWithSelection roomId={roomId} medias={filteredDocuments} isLoading={!areLoaded} />
    </View>
  );
}

/** All documents of a room. */
export const DocumentGalleryScreen: ScreenRecord = {
  Component: DocumentGalleryPage,
  NavigationOptions: { ...keepCovered, headerShown: false },
};

const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT } });
