export { useLoader } from './useLoader';
export { useLoaderState } from './useLoaderState';
