export { ModularCardPills } from './ModularCardPills';
export { ModularPill } from './ModularPill';
export { getSmallPillHeight, Pill, type PillProps } from './Pill';
export { getFactoryElement, getPillForColumn, isValidSchemaColumnForPills } from './renderers';
export type { PillContext, PillDisplayOptions } from './types';
