export { MessageActionSheet } from './MessageActionSheet';
