export { ConversationOnboarding } from './ConversationOnboarding';
