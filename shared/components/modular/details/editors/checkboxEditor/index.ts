export { CheckboxEditor } from './CheckboxEditor';
export { CheckboxGuard, CheckboxGuardComposition } from './CheckboxGuard';
export { CheckboxGuardSheet } from './CheckboxGuardSheet';
export { type CheckboxGuardStrategy, getAppropriateCheckboxGuardStrategy } from './guardStrategy';
