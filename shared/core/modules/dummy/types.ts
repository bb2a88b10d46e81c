import type { Dummy } from '../../domain/dummy';

/** One that was made on this device says so until the back end's own version is there. */
export type OfflineDummy = Dummy & { optimisticId?: string };

export type DummyState = { dummies: Readonly<Record<string, OfflineDummy>> };

/** The part of the store's state that this domain's selectors read. */
export type DummySlice = { dummy: DummyState };
