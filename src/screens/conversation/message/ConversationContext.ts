import { createContext, useContext } from 'react';

/** Whether messages are only shown, as in an example, and lead nowhere. */
export const ConversationContext = createContext({ preview: false });

export const useIsInConversationPreview = (): boolean => useContext(ConversationContext).preview;
