export { AttachMessageSelectionFlow } from './AttachMessageSelectionFlow';
