export * from './bidirectional';
export { createBottomLinkedList } from './fragments';
export * from './linkedList';
export { MessageLoader } from './messageLoader';
export { createMessageSource, NEWEST_MESSAGE_ID } from './messageSource';
export * from './rows';
export * from './scrollEdges';
