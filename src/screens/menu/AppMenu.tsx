/*
 * Lays out the drawer's content: the workspace choice on top, three groups of entries below it,
 * and the panels that some of them open. An entry switches the drawer to another stack, opens a
 * panel through a boolean state kept here, or hands over to a link, the invitation dialog or the
 * sign-out question. Whether the drawer is open is passed on to the parent.
 */
import { DrawerActions } from '@react-navigation/native';
import { links } from 'platform/links';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { useSignoutAlert } from 'shared/components/auth';
import { useInvitationDialog } from 'shared/components/invitationDialog';
import { selectCurrentPoolId } from 'shared/core/modules/pool';
import { selectCurrentContextAtLeastStandardOrSuperadmin, selectCurrentUser } from 'shared/core/modules/user';
import { trackEvent } from 'shared/core/runtime/analytics';
import { WHATS_NEW_URL } from 'shared/core/runtime/buildSwitches';
import { ActionSheetHost, ColorStyle } from 'shared/uiKit';
import { useBooleanState, useSafeAreaInsets } from 'shared/uiKit/hooks';
import { type DrawerNavigation, useIsDrawerOpen } from 'src/navigation/drawer';
import { MyProfilePanel, NotificationPanel } from 'src/screens/profile';
import { type AppMenuItem, AppMenuList } from './AppMenuList';
import { HelpCenterSheetContent } from './HelpCenterSheetContent';
import { PoolSelectionElement } from './PoolSelectionElement';

type AppMenuProps = { navigation: DrawerNavigation; onDrawerOpen: (isOpen: boolean) => void };

/**
 * Tracked before the link opens, so a tap counts even if opening fails, which is only logged.
 */
function openNews() {
  trackEvent({ eventName: "Click On What's New Button" });
  links.open(WHATS_NEW_URL).catch(console.error);
}

/** What the drawer holds: the current workspace, and the ways to what is not a conversation. */
export function AppMenu({ navigation, onDrawerOpen }: AppMenuProps) {
  const { t } = useTranslation();
  const { bottom } = useSafeAreaInsets();
  const isDrawerOpen = useIsDrawerOpen();
  // Also reports once on mount, and again when the callback itself changes, so the parent should
  // pass a stable function.
  useEffect(() => onDrawerOpen(isDrawerOpen), [onDrawerOpen, isDrawerOpen]);

  // Only the entries that switch stacks move this mark. Those that open a panel leave it alone,
  // since the stack behind them stays the same.
  const [selectedItemId, selectItem] = useState('home');
  const [isHelpOpen, openHelp, closeHelp] = useBooleanState();
  const [isProfileOpen, openProfile, closeProfile] = useBooleanState();
  const [isNotificationsOpen, openNotifications, closeNotifications] = useBooleanState();
  // Undefined while there is no user, which hides the developer entry.
  const isDeveloper = useSelector(selectCurrentUser)?.debug;
  const askToSignOut = useSignoutAlert();
  const poolId = useSelector(selectCurrentPoolId);
  // Hooks must run on every render, so this one is called without a workspace too and then gets
  // undefined.
  const [invitationPanel, openInvitation] = useInvitationDialog(
    poolId ? { type: 'pool', poolId, source: 'burger_menu' } : undefined,
  );
  const mayInvite = useSelector(selectCurrentContextAtLeastStandardOrSuperadmin);

  const showProfile = () => {
    trackEvent({ eventName: 'Click On Profile' });
    openProfile();
  };
  const goHome = () => {
    navigation.jumpTo('HomeStack');
    selectItem('home');
    // Closed explicitly, so that a tap on home also puts the drawer away when HomeStack is already
    // showing.
    navigation.dispatch(DrawerActions.closeDrawer());
  };

  const first: AppMenuItem[] = [{ id: 'home', icon: 'message-circle-01', label: t('menuHome'), onPress: goHome }];
  const invite: AppMenuItem = {
    id: 'invite',
    icon: 'user-plus-01',
    label: t('menuInviteCollaborators'),
    onPress: openInvitation,
  };
  // The order here is the order of the entries. Someone who may not invite gets a list without
  // that entry, with notifications following the profile directly.
  const second: AppMenuItem[] = [
    { id: 'tools', icon: 'user-circle', label: t('menuMyProfile'), onPress: showProfile },
    ...(mayInvite ? [invite] : []),
    { id: 'notifications', icon: 'bell-04', label: t('menuNotifications'), onPress: openNotifications },
    { id: 'whatsNew', icon: 'announcement-01', label: t('whatsNew'), onPress: openNews },
    { id: 'help', icon: 'help-circle', label: t('menuHelp'), onPress: openHelp, withChevron: true },
  ];

  const tech: AppMenuItem = {
    id: 'tech',
    icon: 'tool-01',
    label: t('menuTech'),
    // The string given to `selectItem` has to equal the `id` above, as it does for home, or the
    // mark matches no entry.
    onPress: () => {
      navigation.jumpTo('DevStack');
      selectItem('tech');
    },
  };
  // For people who are not developers this group holds the sign-out entry alone.
  const third: AppMenuItem[] = [
    ...(isDeveloper ? [tech] : []),
    { id: 'disconnect', icon: 'power-01', label: t('menuDisconnect'), onPress: askToSignOut },
  ];

  // The panels stay outside the scroll view, so they neither scroll with the entries nor take up
  // room among them. The bottom inset is padding inside the scrolled content, which keeps the last
  // entry clear of the screen's edge.
  return (
    <View style={styles.menu}>
      <PoolSelectionElement />
      <ScrollView accessibilityLabel={t('menu')} contentContainerStyle={[styles.entries, { paddingBottom: bottom }]}>
        <AppMenuList items={first} selectedItemId={selectedItemId} />
        <AppMenuList items={second} selectedItemId={selectedItemId} />
        <View style={styles.spacer} />
        <AppMenuList items={third} selectedItemId={selectedItemId} noBorder />
      </ScrollView>
      <ActionSheetHost open={isHelpOpen} onClose={closeHelp}>
        <HelpCenterSheetContent />
      </ActionSheetHost>
      {invitationPanel}
      <MyProfilePanel open={isProfileOpen} onClose={closeProfile} />
      <NotificationPanel open={isNotificationsOpen} onClose={closeNotifications} />
    </View>
  );
}

/**
 * `entries` grows to at least the height of the scroll view and `spacer` takes what is left over,
 * which pushes the last group to the bottom. When the entries need more height than there is, the
 * spacer shrinks to nothing and the list scrolls.
 */
const styles = StyleSheet.create({
  menu: { flex: 1, backgroundColor: ColorStyle.BACKGROUND_LIGHT },
  entries: { flexGrow: 1 },
  spacer: { flex: 1 },
});
