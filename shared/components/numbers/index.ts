export { formatNumber, reformatNumber } from './formatNumber';
export { useNumberInput } from './useNumberInput';
