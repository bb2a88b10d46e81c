export * from './bidirectional';
export * from './linkedList';
export { MessageLoader } from './messageLoader';
export { createMessageSource } from './messageSource';
export * from './rows';
export * from './scrollEdges';
