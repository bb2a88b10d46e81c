import type { ModularFolder } from './types';

/** For tests: a whole record, as received. */
export const makeModularFolder = (given: Partial<ModularFolder> & { id: string }): ModularFolder => ({
  poolId: 'pool',
  roomId: 'site',
  schemaId: 'schema',
  index: 0,
  incrementalId: 1,
  properties: { title: { columnType: 'shortText', value: given.id } },
  updatedAt: new Date('2024-05-01T08:00:00Z'),
  isPersisted: true,
  ...given,
});
