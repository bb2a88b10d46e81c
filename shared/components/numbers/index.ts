export { formatNumber, reformatNumber, writePlainly } from './formatNumber';
export { useNumberInput } from './useNumberInput';
