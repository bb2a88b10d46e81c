export { describeFailure, isOfflineFailure } from './failures';
export { useApi } from './useApi';
export { useApiError } from './useApiError';
