export { EmptyState } from './EmptyState';
export type { EmptyStateType } from './kinds';
