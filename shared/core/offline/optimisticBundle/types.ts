/** One edit, as a screen makes it. */
export type Operation<Payload extends object = object> = { readonly type: string; readonly payload: Payload };

/** An edit that the stored entities don't show yet. */
export type PendingOperation = Operation & { readonly id: string };

/** What every entity of a bundle has. */
export type Dated = { readonly updatedAt: Date };

/** By id. */
export type Entities<Entity> = Readonly<Record<string, Entity>>;

/** One kind of edit. The parameters are methods so that any payload fits. */
export type OperationDeclaration<Entity extends Dated, Type extends string = string, Payload extends object = never> = {
  /** Unique in its bundle. */
  readonly type: Type;
  /** Gets a copy whose fields it may replace, and gives what to show. Null takes the entity away. */
  optimistic(entity: Entity, operation: Operation<Payload>): Entity | null;
  /** Tells the back end, and resolves to the update time of what that wrote. */
  call(operation: Operation<NoInfer<Payload>>): Promise<Dated>;
};

export type OptimisticState = {
  /** In the order in which they were made. */
  readonly operations: readonly PendingOperation[];
  /** What the back end answered, by operation id. */
  readonly answers: Readonly<Record<string, Date>>;
};

/** What the parts of one bundle have in common. */
export type OptimisticWorkspace<Entity extends Dated> = {
  readonly name: string;
  readonly declarations: ReadonlyMap<string, OperationDeclaration<Entity>>;
  getId(entity: Entity): string;
};
