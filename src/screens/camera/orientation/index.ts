export { RotateWithDevice } from './RotateWithDevice';
export type * from './types';
