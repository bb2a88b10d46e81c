import { type ComponentType, useState } from 'react';
import { useSharedValue } from 'react-native-reanimated';
import { buildCameraState, buildSignalRecord, CameraSignalContext } from '../state';

/** Gives the component and all below it a camera state of their own, which goes with them. */
export const withCameraSignalContext = <Props extends object>(Component: ComponentType<Props>): ComponentType<Props> =>
  function WithCameraSignalContext(props: Props) {
    const targetedZoom = useSharedValue<number | undefined>(undefined);
    const [record] = useState(() => buildSignalRecord(buildCameraState(targetedZoom)));
    return (
      <CameraSignalContext value={record}>
        <Component {...props} />
      </CameraSignalContext>
    );
  };
