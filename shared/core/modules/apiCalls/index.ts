export { useApi } from './useApi';
export { useApiError } from './useApiError';
export { useOptimisticApi } from './useOptimisticApi';
