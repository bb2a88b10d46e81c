import { createContext } from 'react';

/** The parameters of the route "Conversation", for the tabs under it. */
export const ConversationNavigationContext = createContext<Readonly<Record<string, unknown>>>({});
