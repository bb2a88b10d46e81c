export { EditLocationPanel } from './EditLocationPanel';
export { EditLocationSheet } from './EditLocationSheet';
export { useLocationEditor } from './useLocationEditor';
