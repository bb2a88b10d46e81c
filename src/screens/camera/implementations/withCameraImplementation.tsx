import type { ComponentType } from 'react';
import { CameraImplementationContext, useSignalState } from '../state';
import type { CameraImplementation } from './types';

/** Draws the component once it is known how to use this phone's camera, and the fallback until then. */
export const withCameraImplementation = <Props extends object>(
  Component: ComponentType<Props & { implementation: CameraImplementation }>,
  Fallback: ComponentType,
): ComponentType<Props> =>
  function WithCameraImplementation(props: Props) {
    const [implementation] = useSignalState(CameraImplementationContext, 'implementation');
    return implementation ? <Component implementation={implementation} {...props} /> : <Fallback />;
  };
