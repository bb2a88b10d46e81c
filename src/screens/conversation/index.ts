/*
 * Ties the Conversation route to what is drawn for it: the tab navigator is the component, while
 * the navigation options are borrowed from the conversation screen.
 */
import type { ScreenRecords } from 'src/navigation';
import { ConversationScreen } from './ConversationScreen';
import { ConversationTabNavigator } from './ConversationTabNavigator';
import type { ConversationParams } from './types';

export type { ConversationParams };

export type ConversationRoutes = { Conversation: ConversationParams };

export const conversationScreens: ScreenRecords<ConversationRoutes> = {
  Conversation: { Component: ConversationTabNavigator, NavigationOptions: ConversationScreen.NavigationOptions },
};
