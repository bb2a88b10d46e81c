import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PortalHost } from 'shared/uiKit';
// Not the whole features: the app would begin with them.
import { StackCarousels } from 'src/screens/conversation/carousels/StackCarousels';
import { SearchConversationContextProvider } from 'src/screens/conversation/search/SearchConversationContext';
import { useRestoreStagedFiles } from 'src/screens/mediaSender/useRestoreStagedFiles';
import { AppMenu } from 'src/screens/menu';
import type { DrawerNavigation } from './drawer';
import { DevScreenNavigator, DrawerNavigator, HomeStackNavigator } from './navigators';
import { ScreenStack } from './ScreenStack';

const HomeStack = () => (
  <View style={styles.fill}>
    <ScreenStack
      navigator={HomeStackNavigator}
      routes={[
        'Home',
        'Conversation',
        'CreateRoom',
        'Camera',
        'MediaSender',
        'ShareMediaSender',
        'Map',
        'PlanningMobileView',
        'DocumentGallery',
        'RoomDirectory',
        'ModularFolders',
        'ModularFolderDetails',
        'ModularFolderHistory',
        'ImportChecklistTemplate',
        'EditSchemaVisibilityForRoom',
        'ConversationInfo',
        'ConversationSearchMember',
        'ConversationEditMember',
        'ConversationNotificationPreference',
        'ReceiptAcknowledgement',
        'RoomSelection',
        'WebView',
      ]}
    />
    <StackCarousels />
    {/* Covers the headers too. */}
    <View style={StyleSheet.absoluteFill} pointerEvents="box-none">
      <PortalHost hostname="HOME_STACK" />
    </View>
  </View>
);

/** What was looked for in a conversation is known to all of its screens. */
const SearchableHomeStack = () => (
  <SearchConversationContextProvider>
    <HomeStack />
  </SearchConversationContextProvider>
);

const DevStack = () => (
  <ScreenStack
    navigator={DevScreenNavigator}
    routes={[
      'TechStatus',
      'LogScreen',
      'TaskManagerScreen',
      'NetworkScreen',
      'LegacyOfflineScreen',
      'AdScreen',
      'PermanentFileRegistryScreen',
    ]}
  />
);

/** The app of somebody who is signed in and has a workspace. */
export function AppStack() {
  // A closed drawer leaves swipes from the edge to the phone, where they mean "back".
  const [isDrawerOpen, setIsDrawerOpen] = useState(false);
  useRestoreStagedFiles();
  return (
    <DrawerNavigator.Navigator
      initialRouteName="HomeStack"
      swipeEnabled={isDrawerOpen}
      drawerContent={(navigation: DrawerNavigation) => (
        <AppMenu navigation={navigation} onDrawerOpen={setIsDrawerOpen} />
      )}
    >
      <DrawerNavigator.Screen name="HomeStack" component={SearchableHomeStack} />
      <DrawerNavigator.Screen name="DevStack" component={DevStack} />
    </DrawerNavigator.Navigator>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
