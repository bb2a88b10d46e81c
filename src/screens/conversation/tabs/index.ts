/*
 * Describes the pages of a conversation: what each shows, and how its tab looks and is tracked.
 * The order matters beyond looks, because NavigationTabBar pairs each entry with the route at the
 * same index. The name 'ConversationFolder' is also compared there, to register that tab's
 * position for the tour, so both must change together.
 */
import { PhotoTabScreen } from 'src/screens/galleries';
import { WorksiteFolderScreen } from 'src/screens/records/folder';
import { ConversationScreen } from '../ConversationScreen';
import type { ConversationTab } from './types';

export { NavigationTabBar } from './NavigationTabBar';

export const CHAT_TAB = 'ConversationMessenger';

/** The pages of a conversation, from left to right. Each joins in here and nowhere else. */
export const conversationTabs: readonly ConversationTab[] = [
  {
    name: 'PhotoTab',
    Component: PhotoTabScreen.Component,
    title: 'conversationHeader.photos',
    icon: 'photo-tab',
    lazy: true,
    pressEvent: 'Click On Photo Tab',
  },
  {
    name: CHAT_TAB,
    Component: ConversationScreen.Component,
    title: 'conversationHeader.chat',
    icon: 'message-circle-fill',
    lazy: false,
    pressEvent: 'Click On Chat Tab',
  },
  {
    name: 'ConversationFolder',
    Component: WorksiteFolderScreen.Component,
    title: 'conversationHeader.folder',
    icon: 'folder-fill',
    lazy: true,
    pressEvent: 'Click On Folder Tab',
  },
];
