export { ConversationAttachFlow } from './ConversationAttachFlow';
export { ConversationForwardFlow } from './ConversationForwardFlow';
export { SelectionFooter } from './SelectionFooter';
