import type { DrawCommand } from 'platform/pictureCanvas';
import { type ComponentType, createElement, type ReactNode } from 'react';
import type { ImageSize } from 'shared/core/domain/attachment';
import { type Drawing, refit, type Writing } from './drawing';
import {
  EditRenderDetailsEventName,
  EngineEvents,
  type InternalEvent,
  type LoggedEvent,
  RemoveToolEventName,
  type ToolEvent,
} from './events';
import type { ElementProps, Publish, Replayable, ToolClass } from './Replayable';
import { defaultColor, defaultStrokeWidth, type RenderDetails } from './renderDetails';

type TouchMethod = 'onTouchStart' | 'onTouch' | 'onTouchEnd';

const classOf = (tool: Replayable) => tool.constructor as unknown as ToolClass;

/**
 * Keeps all that was done to the photo as a log of events, and makes the elements on it by replaying that log through
 * the tools. To undo is to take an event off.
 */
export class Engine {
  /** Never begins anew: an element must not be taken for one of an earlier photo. */
  private static incrementatId = 1;

  /** What is drawn next looks like this. */
  readonly renderDetails: RenderDetails = { color: defaultColor, strokeWidth: defaultStrokeWidth };
  canvasSize: ImageSize = { width: 0, height: 0 };
  selectedId?: number;
  writing?: Writing;
  /** Gets the touches. It becomes an element once it publishes. */
  temporaryTool?: Replayable;

  /** Each change makes a new list. */
  events: readonly LoggedEvent[] = [];

  private removedEvents: readonly LoggedEvent[] = [];
  private readonly toolStorage = new Map<number, RenderDetails>();
  private readonly knownConstructors = new Map<string, ToolClass>();
  private selectedTool?: ToolClass;
  private memoizedRender?: ReadonlyMap<number, Replayable>;

  constructor(
    private readonly draw: () => void,
    readonly defaultTool: ToolClass,
  ) {
    this.selectedTool = defaultTool;
  }

  /** Goes on with a drawing that was begun with these tools, it may be before the app had ended. */
  resume({ events, canvasSize, writing }: Drawing, tools: readonly ToolClass[]): void {
    for (const tool of tools) this.knownConstructors.set(tool.toolName, tool);
    Engine.incrementatId = Math.max(Engine.incrementatId, ...events.map(({ id }) => id + 1));
    this.events = events;
    this.canvasSize = canvasSize;
    this.writing = writing;
  }

  /** Replays first what has changed: animated values must not be written while the screen is being drawn. */
  rerender(): void {
    void this.items;
    this.draw();
  }

  select(id: number | undefined): void {
    this.selectedId = id;
    this.rerender();
  }

  selectTool(tool: ToolClass | undefined): void {
    this.selectedTool = tool;
    if (tool) this.createTemporaryTool(true);
    this.rerender();
  }

  getSelectedToolName = (): string | undefined => this.selectedTool?.toolName;

  getToolRenderDetails = (id: number): RenderDetails | undefined => this.items.get(id)?.storage;

  /** For what is drawn next, and for what is being drawn or else is selected. */
  editRenderDetail<Field extends keyof RenderDetails>(field: Field, value: RenderDetails[Field]): void {
    this.renderDetails[field] = value;
    this.temporaryTool?.editRenderDetails(field, value);
    if (!this.temporaryTool?.hasReceivedAtLeastOneTouchEvent && this.selectedId !== undefined) {
      this.publishInternal(EngineEvents.EditRenderDetails(this.selectedId, field, value));
    }
    this.rerender();
  }

  deleteAllEventsForId(id: number): void {
    this.publishInternal(EngineEvents.RemoveTool(id));
  }

  /** The canvas has its place on the screen. Whoever goes on with a drawing may have a larger one than they had begun on. */
  fitInto(size: ImageSize, photo: ImageSize): void {
    const { width, height } = this.canvasSize;
    if (width === size.width && height === size.height) return;
    if (this.events.length > 0) this.events = refit(this, photo, size).events;
    this.memoizedRender = undefined;
    this.canvasSize = size;
    this.rerender();
  }

  callMethodOnTemporaryTool(name: TouchMethod, x: number, y: number): void {
    if (!this.temporaryTool) throw new Error('Trying to call tool method when no temporary tool is instanciated');
    this.temporaryTool.hasReceivedAtLeastOneTouchEvent = true;
    this.temporaryTool[name](x, y);
  }

  publish(tool: Replayable, event: ToolEvent): void {
    const { toolName } = classOf(tool);
    if (!this.knownConstructors.has(toolName)) this.knownConstructors.set(toolName, classOf(tool));
    const { color, strokeWidth } = tool.storage;
    this.log({ ...event, id: tool.id, toolName, renderDetails: { color, strokeWidth } });
  }

  publishInternal(event: InternalEvent): void {
    this.log({ ...event });
  }

  /** A fresh tool of the same kind, for the next element. */
  apply(): void {
    this.createTemporaryTool();
    this.rerender();
  }

  canUndo = (): boolean => this.events.length > 0;
  undo = (): void => this.moveLast('events', 'removedEvents');
  canRedo = (): boolean => this.removedEvents.length > 0;
  redo = (): void => this.moveLast('removedEvents', 'events');

  /** The elements by their ids. Older ones come first, so a change leaves an element where it is in the pile. */
  get items(): ReadonlyMap<number, Replayable> {
    this.memoizedRender ??= this.replay();
    return this.memoizedRender;
  }

  render(): ReactNode[] {
    return [...this.items.values(), ...(this.temporaryTool ? [this.temporaryTool] : [])].map((instance) => {
      const Render = classOf(instance).Render as ComponentType<ElementProps>;
      return createElement(Render, { key: instance.id, engine: this, instance });
    });
  }

  /** What has to be drawn on the photo itself so that it looks as on the canvas, where it's fitted in and centred. */
  async renderDeclarative({ width, height }: ImageSize): Promise<readonly DrawCommand[]> {
    const scale = Math.max(width / this.canvasSize.width, height / this.canvasSize.height);
    if (!Number.isFinite(scale)) throw new Error("Couldn't load the image");
    const left = (this.canvasSize.width * scale - width) / 2;
    const top = (this.canvasSize.height * scale - height) / 2;
    const canvas: DrawCommand[] = [['translate', -left, -top]];
    for (const tool of this.items.values()) await tool.toDeclarative(canvas, scale);
    return canvas;
  }

  private generateId(): number {
    const id = Engine.incrementatId;
    Engine.incrementatId += 1;
    return id;
  }

  private createTemporaryTool(selected = false): void {
    if (!this.selectedTool) throw new Error('Trying to create a tool when none is selected');
    const id = this.generateId();
    this.temporaryTool = this.createInstance(this.selectedTool, id);
    if (selected) this.temporaryTool.onToolSelected();
  }

  /** Every instance of an element gets the same storage. */
  private createInstance(Tool: ToolClass, id: number): Replayable {
    const storage = this.toolStorage.get(id) ?? { ...this.renderDetails, ...Tool.initializeStorage(this) };
    this.toolStorage.set(id, storage);
    return new Tool(this, id, this.createPublisher(), storage as never);
  }

  private createPublisher = (): Publish => (tool, event) => this.publish(tool, event);

  private log(event: LoggedEvent): void {
    this.memoizedRender = undefined;
    this.removedEvents = [];
    this.events = [...this.events, event];
    this.apply();
  }

  private moveLast(from: 'events' | 'removedEvents', to: 'events' | 'removedEvents'): void {
    const event = this[from].at(-1);
    if (!event) return;
    this.memoizedRender = undefined;
    this[from] = this[from].slice(0, -1);
    this[to] = [...this[to], event];
    this.select(undefined);
  }

  private replay(): ReadonlyMap<number, Replayable> {
    const isRemoval = ({ type, internal }: LoggedEvent) => internal && type === RemoveToolEventName;
    const removedIds = new Set(this.events.filter(isRemoval).map(({ id }) => id));
    const drawn = new Map<number, Replayable>();
    for (const event of this.events) {
      const instance = removedIds.has(event.id) ? undefined : this.getDrawn(event, drawn);
      if (!instance) continue;
      drawn.set(event.id, instance);
      if (event.type === EditRenderDetailsEventName && 'field' in event) {
        instance.editRenderDetails(event.field, event.value);
      } else if ('renderDetails' in event) {
        Object.assign(instance.storage, event.renderDetails);
      }
      instance.play(event);
    }
    return new Map([...drawn].sort(([id], [otherId]) => id - otherId));
  }

  private getDrawn(event: LoggedEvent, drawn: ReadonlyMap<number, Replayable>): Replayable | undefined {
    const instance = drawn.get(event.id);
    if (instance) return instance;
    if (!('toolName' in event)) {
      console.warn('First event for tool has no toolname');
      return undefined;
    }
    const Tool = this.knownConstructors.get(event.toolName);
    if (!Tool) {
      console.warn('Could not find tool implementation for', event.toolName);
      return undefined;
    }
    return this.createInstance(Tool, event.id);
  }
}
