/*
 * Draws the top of the home screen in three layers: a title bar with the menu button, the search
 * for rooms with its filter button, and the network banner. The menu button carries a dot while
 * the store says that some pool has unread messages. Nothing is handed in; the state comes from
 * the store and from the components themselves.
 */
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { NetworkBanner } from 'shared/components/networkBanner';
import { HeaderFilterButton, RoomSearchHeader } from 'shared/components/roomFilters';
import { selectHasUnreadPool } from 'shared/core/modules/pool';
import { DefaultLayoutHeader, HeaderIconButtonWithDot, HeaderSide } from 'shared/uiKit';
import { dismissNativeKeyboard } from 'shared/uiKit/hooks';
import { useNavigationService } from 'src/navigation';

export function HomeHeader() {
  const { t } = useTranslation();
  const hasUnreadPool = useSelector(selectHasUnreadPool);
  const navigationService = useNavigationService();
  const openMenu = () => {
    // The keyboard is sent away before the drawer opens, or it could stay up in front of the menu.
    dismissNativeKeyboard();
    navigationService.openDrawer();
  };
  return (
    <>
      <DefaultLayoutHeader
        noDivider
        noFixedHeight
        headerTitle={t('menuHome')}
        headerLeft={
          <HeaderSide>
            <HeaderIconButtonWithDot
              icon="menu-01"
              accessibilityLabel={t('menu')}
              hasPendingNotif={hasUnreadPool}
              onPress={openMenu}
            />
          </HeaderSide>
        }
      />
      <RoomSearchHeader
        headerRight={
          <HeaderSide>
            <HeaderFilterButton />
          </HeaderSide>
        }
      />
      <NetworkBanner />
    </>
  );
}
