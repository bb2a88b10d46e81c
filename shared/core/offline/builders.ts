import { replaceIdInData } from './plainData';
import type { Aggregates, OfflineOperation, OfflineTask, Once, Payload } from './types';

/**
 * Each builder declares one operation, step by step: the payload first, then what the payload gains, the change to show,
 * the call and the sign that the server has it. Like a reducer, `expected` changes what it gets in place.
 */
export abstract class Builder<Dispatched = Payload, Allocated = unknown, Dependencies = unknown> {
  protected constructor(private readonly parts: Pick<OfflineOperation, 'type'> & Partial<OfflineOperation>) {}

  getOperation(): OfflineOperation<Dispatched, Allocated, Dependencies> {
    const { type, expected, mutate, replaceId, gatherIds } = this.parts;
    if (!expected || !mutate || !replaceId || !gatherIds) throw new Error('An operation is declared in part');
    const operation = { ...this.parts, type, expected, mutate, replaceId, gatherIds };
    return operation as OfflineOperation<Dispatched, Allocated, Dependencies>;
  }

  /** The same builder, of which more is known. */
  protected record<Next>(parts: Partial<OfflineOperation>): Next {
    Object.assign(this.parts, parts);
    return this as unknown as Next;
  }
}

type Ids = { ids: string[] };
type AllocatedIds = { allocatedIds: string[] };
type WithId = { id: string };
type UpdateTime = { updatedAt: Date };

const gatherId = ({ id }: WithId) => [id];

/** Any change to any number of aggregates. */
export class EditOperationBuilder<
  Aggregate,
  Dispatched extends Payload = Payload,
  Allocated = unknown,
  Dependencies = unknown,
  Full extends Payload = Dispatched,
  Result = unknown,
> extends Builder<Dispatched, Allocated, Dependencies> {
  static create<Aggregate>() {
    return new EditOperationBuilder<Aggregate>({ type: 'custom' });
  }

  payload<Next extends Payload>(parts: {
    replaceId(payload: Next, oldId: string, newId: string): unknown;
    gatherIds(payload: Next): string[];
  }) {
    return this.record<EditOperationBuilder<Aggregate, Next>>(parts);
  }

  dependsOn<Next>() {
    return this.record<EditOperationBuilder<Aggregate, Dispatched, Allocated, Next, Full>>({});
  }

  augment<Added extends object>(augment: (payload: Full, dependencies: Dependencies) => Added) {
    type Next = EditOperationBuilder<Aggregate, Dispatched, Allocated, Dependencies, Full & Added>;
    return this.record<Next>({ augment });
  }

  creates(creates: (payload: Dispatched) => number) {
    type Next = EditOperationBuilder<Aggregate, Dispatched, AllocatedIds, Dependencies, Full & AllocatedIds>;
    return this.record<Next>({ creates });
  }

  /** Edits of other fields needn't wait for this one, nor this one for them. */
  touches(gatherFields: (payload: Full) => string[] | undefined) {
    return this.record<this>({ gatherFields });
  }

  expected(expected: (aggregates: Aggregates<Aggregate>, payload: Full) => unknown) {
    return this.record<this>({ expected });
  }

  mutate<Next>(mutate: (payload: Full, task: OfflineTask, once: Once) => Promise<Next>) {
    return this.record<EditOperationBuilder<Aggregate, Dispatched, Allocated, Dependencies, Full, Next>>({ mutate });
  }

  acknowledgeOn(
    shouldAcknowledge: (
      aggregates: Aggregates<Aggregate>,
      payload: Full,
      result: Result,
      receivedIds: ReadonlySet<string>,
    ) => boolean,
  ) {
    return this.record<this>({ shouldAcknowledge });
  }
}

/** A change to the one aggregate that the payload's `id` names. */
export class EditOneOperationBuilder<
  Aggregate,
  Dispatched extends WithId = WithId,
  Allocated = unknown,
  Dependencies = unknown,
  Full extends Payload = Dispatched,
> extends Builder<Dispatched, Allocated, Dependencies> {
  static create<Aggregate>() {
    return new EditOneOperationBuilder<Aggregate>({
      type: 'custom',
      replaceId: replaceIdInData,
      gatherIds: gatherId,
    });
  }

  payload<Next extends WithId>() {
    return this.record<EditOneOperationBuilder<Aggregate, Next>>({});
  }

  dependsOn<Next>() {
    return this.record<EditOneOperationBuilder<Aggregate, Dispatched, Allocated, Next, Full>>({});
  }

  augment<Added extends object>(augment: (payload: Full, dependencies: Dependencies) => Added) {
    type Next = EditOneOperationBuilder<Aggregate, Dispatched, Allocated, Dependencies, Full & Added>;
    return this.record<Next>({ augment });
  }

  creates(creates: (payload: Dispatched) => number) {
    type Next = EditOneOperationBuilder<Aggregate, Dispatched, AllocatedIds, Dependencies, Full & AllocatedIds>;
    return this.record<Next>({ creates });
  }

  /** Edits of other fields needn't wait for this one, nor this one for them. */
  touches(gatherFields: (payload: Full) => string[] | undefined) {
    return this.record<this>({ gatherFields });
  }

  sendsFiles() {
    return this.record<this>({ sendsFiles: true });
  }

  expected(expected: (aggregate: Aggregate, payload: Full) => unknown) {
    return this.record<this>({
      expected(aggregates: Aggregates<Aggregate>, payload: Full & WithId) {
        const aggregate = aggregates[payload.id];
        if (aggregate) expected(aggregate, payload);
      },
    });
  }

  mutate(
    mutate: (
      payload: Full,
      task: OfflineTask,
      once: Once,
    ) => Promise<Allocated extends AllocatedIds ? UpdateTime & { ids: readonly string[] } : UpdateTime>,
  ) {
    return this.record<this>({ mutate });
  }
}

/** Shows new aggregates until the server's own are there. */
const showCreated = (aggregates: Aggregates, ids: readonly string[], created: readonly unknown[]) =>
  ids.forEach((id, index) => {
    if (!(id in aggregates) && created[index]) aggregates[id] = created[index];
  });

/** New aggregates, as many as `count` says, under the allocated `ids`. */
export class CreateOperationBuilder<
  Aggregate,
  Dispatched extends Payload = Payload,
  Dependencies = unknown,
  Full extends Payload = Dispatched & Ids,
> extends Builder<Dispatched, Ids, Dependencies> {
  static create<Aggregate>() {
    return new CreateOperationBuilder<Aggregate>({
      type: 'creations',
      replaceId: replaceIdInData,
      gatherIds: ({ ids }: Ids) => [...ids],
    });
  }

  payload<Next extends Payload>({ count }: { count(payload: Next): number }) {
    return this.record<CreateOperationBuilder<Aggregate, Next>>({ creates: count });
  }

  dependsOn<Next>() {
    return this.record<CreateOperationBuilder<Aggregate, Dispatched, Next, Full>>({});
  }

  augment<Added extends object>(augment: (payload: Full, dependencies: Dependencies) => Added) {
    return this.record<CreateOperationBuilder<Aggregate, Dispatched, Dependencies, Full & Added>>({ augment });
  }

  /** One aggregate per id, in the same order. */
  expected(expected: (payload: Full) => readonly Aggregate[]) {
    return this.record<this>({
      expected: (aggregates, payload: Full & Ids) => showCreated(aggregates, payload.ids, expected(payload)),
    });
  }

  /** Resolves to the server's ids in the same order, with nothing in place of one that isn't known. */
  mutate(mutate: (payload: Full, task: OfflineTask, once: Once) => Promise<readonly (string | undefined)[]>) {
    return this.record<this>({ mutate });
  }
}

/** One new aggregate, whose allocated id the payload has as `id`. */
export class CreateOneOperationBuilder<
  Aggregate,
  Dispatched extends Payload = Payload,
  Dependencies = unknown,
  Full extends Payload = Dispatched & WithId,
> extends Builder<Dispatched, Ids, Dependencies> {
  static create<Aggregate>() {
    return new CreateOneOperationBuilder<Aggregate>({ type: 'creations', creates: () => 1 });
  }

  /** External ids are those of other aggregates that the new one is made from. */
  payload<Next extends Payload>({
    replaceId,
    gatherExternalIds = () => [],
  }: {
    replaceId(payload: Next, oldId: string, newId: string): unknown;
    gatherExternalIds?(payload: Next): readonly string[];
  }) {
    return this.record<CreateOneOperationBuilder<Aggregate, Next>>({
      replaceId(payload: Next & Ids, oldId, newId) {
        replaceIdInData(payload.ids, oldId, newId);
        replaceId(payload, oldId, newId);
      },
      gatherIds: (payload: Next & Ids) => [...payload.ids, ...gatherExternalIds(payload)],
    });
  }

  dependsOn<Next>() {
    return this.record<CreateOneOperationBuilder<Aggregate, Dispatched, Next, Full>>({});
  }

  augment<Added extends object>(augment: (payload: Dispatched & Ids, dependencies: Dependencies) => Added) {
    return this.record<CreateOneOperationBuilder<Aggregate, Dispatched, Dependencies, Full & Added>>({ augment });
  }

  expected(expected: (payload: Full) => Aggregate) {
    return this.record<this>({
      expected: (aggregates, payload: Ids) => showCreated(aggregates, payload.ids, [expected(this.addId(payload))]),
    });
  }

  /** Resolves to the server's id. */
  mutate(mutate: (payload: Full, task: OfflineTask, once: Once) => Promise<string | undefined>) {
    return this.record<this>({
      mutate: (payload: Ids, task, once) => mutate(this.addId(payload), task, once),
    });
  }

  private addId(payload: Ids): Full {
    return { ...payload, id: payload.ids[0] } as Full;
  }
}

/** The end of the one aggregate that the payload's `id` names. */
export class DeleteOneOperationBuilder extends Builder<WithId> {
  static create() {
    return new DeleteOneOperationBuilder({
      type: 'custom',
      isDeletion: true,
      replaceId(payload: WithId, oldId, newId) {
        if (payload.id === oldId) payload.id = newId;
      },
      gatherIds: gatherId,
      expected: (aggregates, { id }: WithId) => delete aggregates[id],
      shouldAcknowledge: (aggregates, { id }: WithId) => !(id in aggregates),
    });
  }

  payload() {
    return this;
  }

  mutate(mutate: (payload: WithId, task: OfflineTask) => Promise<unknown>) {
    return this.record<this>({
      async mutate(payload: WithId, task) {
        await mutate(payload, task);
        return true;
      },
    });
  }
}
