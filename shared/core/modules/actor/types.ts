import type { Actor } from '../../domain/permissions/types';

export type ActorState = {
  /** Absent while nobody is signed in. */
  readonly value?: Actor;
};

/** The part of the store's state that this domain's selectors read. */
export type ActorSlice = { actor: ActorState };
