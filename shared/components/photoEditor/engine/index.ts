export type { Drawing } from './drawing';
export { Engine } from './Engine';
export { EngineEvents, type Point, type ToolEvent } from './events';
export { type ElementProps, Replayable, type ToolClass } from './Replayable';
export * from './renderDetails';
