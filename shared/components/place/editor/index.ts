export { EditLocationPanel } from './EditLocationPanel';
export { useLocationEditor } from './useLocationEditor';
