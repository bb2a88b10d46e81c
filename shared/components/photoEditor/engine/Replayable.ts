import type { DrawCommand } from 'platform/pictureCanvas';
import type { ComponentType } from 'react';
import type { Engine } from './Engine';
import type { ToolEvent } from './events';
import type { RenderDetails } from './renderDetails';

export type Publish = (tool: Replayable, event: ToolEvent) => void;

/**
 * One element, as a tool draws it. The log is played to it from the first event on, again and again, each time to a new
 * instance; what is expensive to make lies in the storage, which all instances of an element share.
 */
export class Replayable<Storage extends object = object> {
  /** A new element that somebody has begun to draw or write. */
  hasReceivedAtLeastOneTouchEvent = false;

  constructor(
    readonly engine: Engine,
    readonly id: number,
    private readonly internalPublish: Publish,
    readonly storage: RenderDetails & Storage,
  ) {}

  static initializeStorage(_engine: Engine): object {
    return {};
  }

  publish<Event extends ToolEvent>(event: Event): void {
    this.internalPublish(this, event);
  }

  editRenderDetails<Field extends keyof RenderDetails>(field: Field, value: RenderDetails[Field]): void {
    (this.storage as RenderDetails)[field] = value;
  }

  /** Brings the element up to date with an event about it. It may be one that the tool doesn't know. */
  play(_event: ToolEvent): void {}

  onToolSelected(): void {}
  onTouchStart(_x: number, _y: number): void {}
  onTouch(_x: number, _y: number): void {}
  onTouchEnd(_x: number, _y: number): void {}

  /** Draws the element on the photo itself: `scale` pixels of it lie under one of the canvas. */
  toDeclarative(_canvas: DrawCommand[], _scale: number): void | Promise<void> {}
}

export type ElementProps<Tool = Replayable> = { engine: Engine; instance: Tool };

/** A tool, by which the engine makes and draws its elements. */
export type ToolClass = {
  // The storage that a class gets is always the one that it has begun itself.
  new (engine: Engine, id: number, internalPublish: Publish, storage: never): Replayable;
  readonly toolName: string;
  /** Draws the element on the canvas. */
  readonly Render: ComponentType<never>;
  initializeStorage(engine: Engine): object;
};
