export { ModularCardPills } from './ModularCardPills';
export { ModularPill } from './ModularPill';
export { Pill, type PillProps } from './Pill';
export { getFactoryElement, getPillForColumn, isValidSchemaColumnForPills } from './renderers';
export type { PillContext, PillDisplayOptions } from './types';
