export { ConversationComposer } from './ConversationComposer';
export { MentionPortalRenderer, TextMessageInput, useConversationHeaderHeight } from './mentions';
