import { useIsFocused } from '@react-navigation/native';
import { device } from 'platform/device';
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { EditDirectoryMenu } from 'shared/components/directory';
import { DoesNotExist, useTimedOut } from 'shared/components/modular/availability';
import { SimpleSearchHeader } from 'shared/components/modular/details';
import { ROOT_DIRECTORY_ID } from 'shared/core/domain/directory';
import { DirectorySelectors, useSubscribeToDirectories } from 'shared/core/modules/directory';
import { actions, selectors } from 'shared/core/modules/message';
import { useNetwork } from 'shared/core/modules/networkGate';
import { ColorStyle, Preloader, Text } from 'shared/uiKit';
import { useAndroidBackHandler } from 'shared/uiKit/hooks';
import { keepCovered, type ScreenRecord, useNavigationService, useRouteService } from 'src/navigation';
import { useLeaveWhenLost } from 'src/screens/conversation/useLeaveWhenLost';
import { useClearSelectionOnLeaving } from 'src/screens/galleries';
import { DirectoryContent } from './DirectoryContent';

export type RoomDirectoryParams = {
  roomId: string;
  directoryId: string;
  /** "reversed" on the way up, as if one went back. */
  transition?: 'default' | 'reversed' | 'none';
};

/** Leads to the folder above, in place of this one, and from the top out of the folders. */
function useGoUp(parentId: string | undefined): () => void {
  const navigationService = useNavigationService();
  const routeService = useRouteService<RoomDirectoryParams>();
  const roomId = routeService.getParam('roomId', '');
  return () => {
    if (parentId !== undefined && parentId !== ROOT_DIRECTORY_ID) {
      navigationService.replace('RoomDirectory', { roomId, directoryId: parentId, transition: 'reversed' });
      return;
    }
    // A screen leaves the way it came, and this one may have come from the other side.
    routeService.setParams({ transition: 'default' });
    setTimeout(() => navigationService.goBack());
  };
}

/** The end of its name often tells a folder from the one beside it. */
const DirectoryTitle = ({ name }: { name: string }) => (
  <Text
    weight="medium"
    size="TITLE"
    numberOfLines={1}
    ellipsizeMode="middle"
    accessibilityRole="header"
    accessibilityLabel={name}
    style={styles.title}
  >
    {name}
  </Text>
);

/** In milliseconds. The folders of a room that nobody has looked at since the start are on their way for a moment. */
const PATIENCE = 3000;

function MissingDirectory({ wasThere, onBack }: { wasThere: boolean; onBack: () => void }) {
  const { t } = useTranslation();
  const { isOnline } = useNetwork();
  const isLate = useTimedOut(PATIENCE, isOnline);
  if (!wasThere && !isLate) return <Preloader absoluteFill transparent />;
  return <DoesNotExist text={t('directory.noLongerExists')} onBack={onBack} />;
}

function RoomDirectoryPage() {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const routeService = useRouteService<RoomDirectoryParams>();
  const roomId = routeService.getParam('roomId', '');
  useLeaveWhenLost(roomId);
  useSubscribeToDirectories(roomId);
  const directory = useSelector(DirectorySelectors.selectDirectory(routeService.getParam('directoryId', '')));
  const wasThere = useRef(false);
  if (directory) wasThere.current = true;
  const isFocused = useIsFocused();
  const isSelecting = useSelector(selectors.selectMessageSelectionCount(roomId, 'directoryList')) > 0;
  const [filter, setFilter] = useState('');
  const goUp = useGoUp(directory?.parentId);
  const clearSelection = () => void dispatch(actions.deselectMessage({ roomId, all: true }));
  useClearSelectionOnLeaving(isSelecting, clearSelection);
  const goBack = () => {
    clearSelection();
    goUp();
  };
  useAndroidBackHandler(() => {
    goBack();
    return true;
  });
  if (!directory) {
    // Who has deleted it is on their way out, and knows.
    return isFocused ? <MissingDirectory wasThere={wasThere.current} onBack={goBack} /> : null;
  }
  return (
    <View style={styles.screen}>
      <View style={styles.header}>
        <SimpleSearchHeader
          header={<DirectoryTitle name={directory.name} />}
          placeholder={t('search')}
          onFilterSet={setFilter}
          onGoBackPress={goBack}
          headerRight={<EditDirectoryMenu directory={directory} disabled={isSelecting} />}
        />
      </View>
      <DirectoryContent directory={directory} filter={filter} />
    </View>
  );
}

function getAnimation(transition: RoomDirectoryParams['transition']) {
  if (transition === 'reversed') return 'slide_from_left';
  // Android shows every change of screen.
  return transition === 'none' && device.isBrowser ? 'none' : 'slide_from_right';
}

/** A folder of a room. */
export const RoomDirectoryScreen: ScreenRecord = {
  Component: RoomDirectoryPage,
  NavigationOptions({ route }) {
    const { transition } = route.params as RoomDirectoryParams;
    return { ...keepCovered, headerShown: false, animation: getAnimation(transition) };
  },
};

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  header: { zIndex: 1 },
  title: { flexShrink: 1 },
});
