export { ConversationForwardFlow } from './ConversationForwardFlow';
export { SelectionFooter } from './SelectionFooter';
