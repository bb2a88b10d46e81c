export type { InputPartition } from '../attachment';
export * from './diffText';
export * from './inputPartitionHelper';
export * from './markedText';
export * from './mentionAwareText';
export * from './mentionMarkers';
export * from './span';
