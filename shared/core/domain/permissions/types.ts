import type { RoleId } from '../pool';

/** Who asks to be allowed something. */
export type Actor = {
  readonly userId: string;
  readonly claims: {
    /** A superadmin. */
    readonly support: boolean;
    /** By pool id. */
    readonly pools: Readonly<Record<string, { readonly roles: readonly RoleId[] }>>;
  };
};

/**
 * "ownership": it is somebody else's, "time": it is too old, "unauthorized": the actor's roles don't allow it.
 */
export type RefusalReason = 'unauthorized' | 'ownership' | 'time';

export type GuardResult = readonly [isAllowed: true] | readonly [isAllowed: false, reason: RefusalReason];

/** A rule. `subject` is what it needs to know beyond the actor, such as the message to delete. */
export type Guard<Subject extends readonly unknown[] = []> = (
  actor: Actor,
  poolId: string,
  ...subject: Subject
) => GuardResult;
