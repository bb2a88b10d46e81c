import type { RenderDetails } from './renderDetails';

export type Point = { readonly x: number; readonly y: number };

/** What a tool publishes about one of its elements. Each tool adds its own fields. */
export type ToolEvent = { readonly type: string };

export const RemoveToolEventName = 'internal_remove';
export const EditRenderDetailsEventName = 'internal_edit_details';

/** What the engine itself notes about an element of any tool. */
export const EngineEvents = {
  /** The element goes with all that was noted about it. */
  RemoveTool: (id: number) => ({ type: RemoveToolEventName, internal: true, id }) as const,

  EditRenderDetails: <Field extends keyof RenderDetails>(id: number, field: Field, value: RenderDetails[Field]) =>
    ({ type: EditRenderDetailsEventName, internal: true, id, field, value }) as const,
};

export type InternalEvent =
  ReturnType<typeof EngineEvents.RemoveTool> | ReturnType<typeof EngineEvents.EditRenderDetails>;

/** An entry of the engine's log. */
export type LoggedEvent =
  | InternalEvent
  | (ToolEvent & {
      readonly id: number;
      readonly toolName: string;
      readonly renderDetails: RenderDetails;
      readonly internal?: boolean;
    });
