export { useOutsideForms } from './useOutsideForms';
