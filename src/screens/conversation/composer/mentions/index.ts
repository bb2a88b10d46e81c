export { MentionPortalRenderer, useConversationHeaderHeight, useConversationHeight } from './MentionPortalRenderer';
export { type MentionInputHandle, TextInputWithMentions } from './TextInputWithMentions';
export { TextMessageInput } from './TextMessageInput';
