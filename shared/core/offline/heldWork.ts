import type { OfflineTask } from './types';

/** What tasks that can't leave yet are about. Whatever else is to be done there comes after them. */
export class HeldWork {
  /** By aggregate, the fields; nothing stands for the whole aggregate. */
  private readonly fields = new Map<string, Set<string | undefined>>();

  add({ dependencies, fields }: OfflineTask): void {
    for (const id of dependencies) {
      const held = this.fields.get(id) ?? new Set();
      for (const field of fields ?? [undefined]) held.add(field);
      this.fields.set(id, held);
    }
  }

  /** Whether the task has to wait for one of them. */
  concerns({ dependencies, fields }: OfflineTask): boolean {
    return dependencies.some((id) => {
      const held = this.fields.get(id);
      return held && (!fields || held.has(undefined) || fields.some((field) => held.has(field)));
    });
  }
}
