export type * from './contract';
export { unavailable as backgroundJob } from './unavailable';
