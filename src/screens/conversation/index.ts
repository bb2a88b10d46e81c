import type { ScreenRecords } from 'src/navigation';
import { ConversationTabNavigator } from './ConversationTabNavigator';
import { conversationNavigationOptions } from './header';
import type { ConversationParams } from './types';

export type { ConversationParams };

export type ConversationRoutes = { Conversation: ConversationParams };

export const conversationScreens: ScreenRecords<ConversationRoutes> = {
  Conversation: { Component: ConversationTabNavigator, NavigationOptions: conversationNavigationOptions },
};
