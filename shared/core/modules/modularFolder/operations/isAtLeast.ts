import type { ModularFolder } from '../../../domain/record/types';

/** Whether the received record is as recent as what the back end has answered. */
export const isAtLeast = (record: ModularFolder | undefined, { updatedAt }: { updatedAt: Date }) =>
  record !== undefined && record.updatedAt >= updatedAt;
