export { MentionPortalRenderer, useConversationHeaderHeight } from './MentionPortalRenderer';
export { type MentionInputHandle, TextInputWithMentions } from './TextInputWithMentions';
export { TextMessageInput } from './TextMessageInput';
