export type * from './types';
export { withCameraImplementation } from './withCameraImplementation';
