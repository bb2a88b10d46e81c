/*
 * Draws the camera screen and sets up the state its parts share. The wrappers of the default
 * export put the signals for the implementation, the parameters and the permissions around the
 * body, whose hooks and children work with them. The body must therefore stay innermost.
 */
import { StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Color } from 'shared/uiKit';
import { BackHeader } from './BackHeader';
import { useCameraImplementation } from './implementations';
import { CameraLayout } from './layout';
import { NeedCameraPermission, useRequestCameraPermissions, useWatchGeolocationWithinCamera } from './permissions';
import {
  CameraImplementationContext,
  PermissionSignalContext,
  useSafeContext,
  useSignalValue,
  withCameraParamsSignalContext,
  withSignalContext,
} from './state';

/** Phones hold the screen upright. In a wide window it keeps their form, with room for the buttons side by side. */
const PHONE_RATIO = 9 / 16;
/**
 * The least width of the column in a wide window. A height of 800 gives 800 * 9 / 16 = 450, but a
 * height of 500 gives only 281, so 320 is taken.
 */
const NARROWEST_PHONE = 320;

function CameraScreenBody() {
  // It has three states: undefined, as at the start, shows only the way back; false adds the
  // request for the permission; true shows the camera. Treating undefined like false would make
  // the request flash up before the answer is known.
  const hasCameraPermission = useSignalValue(useSafeContext(PermissionSignalContext).hasCameraPermission);
  useCameraImplementation();
  useRequestCameraPermissions();
  useWatchGeolocationWithinCamera();
  const { width, height } = useWindowDimensions();
  return (
    <View style={styles.screen}>
      <StatusBar backgroundColor={Color.BLACK} barStyle="light-content" />
      <View style={[styles.column, width > height && { width: Math.max(height * PHONE_RATIO, NARROWEST_PHONE) }]}>
        {hasCameraPermission ? (
          <CameraLayout />
        ) : (
          <>
            <BackHeader />
            {hasCameraPermission === false && <NeedCameraPermission />}
          </>
        )}
      </View>
    </View>
  );
}

/** Takes photos and films for whatever place opened it. */
export default withSignalContext(
  CameraImplementationContext,
  { implementation: undefined, implementationKey: undefined },
  withCameraParamsSignalContext(
    withSignalContext(
      PermissionSignalContext,
      { hasCameraPermission: undefined, hasAudioRecordingPermission: undefined, hasLocationPermission: undefined },
      CameraScreenBody,
    ),
  ),
);

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Color.BLACK, alignItems: 'center' },
  column: { flex: 1, width: '100%' },
});
