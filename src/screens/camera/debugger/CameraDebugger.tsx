/*
 * Adds a header button, for users with the debug flag, that opens a sheet about the phone's
 * cameras. The sheet lists every device, marks the one in use, and shows the chosen photo format
 * and the zoom limits. Position, device and ratio label reach the report through nested wrappers
 * that depend on the camera signals, so the context has to be provided again inside the sheet.
 */
import { type CameraDevice, cameraDevices } from 'platform/camera';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { ASPECT_RATIO_FOR_LABEL, type AspectRatioLabel } from 'shared/core/modules/memory';
import { selectCurrentUser } from 'shared/core/modules/user';
import { ActionSheetLayoutContent, FreeActionSheet, Icon, Identity, Spacing, Text } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { useCameraFormat, withCameraDevice } from '../characteristics';
import { CameraLayoutHeaderButton } from '../header/CameraLayoutHeaderButton';
import { CameraSignalContext, useSafeContext } from '../state';
import { withAspectRatioLabel, withCameraPosition } from '../viewport';

type ReportProps = { device: CameraDevice; aspectRatioLabel: AspectRatioLabel };

/**
 * The zoom limits shown are those of the device itself, before the cut at 30 that the camera
 * screen applies. A `maxZoom` of 100 is therefore printed as 100.
 */
function Report({ device, aspectRatioLabel }: ReportProps) {
  // The label is turned into a number, which is compared exactly with width divided by height. If
  // no format matches, the largest of all is taken, so the ratio printed may differ from the
  // selected one. Only a device without formats gives undefined, and then the format block is left
  // out.
  const format = useCameraFormat(device, ASPECT_RATIO_FOR_LABEL[aspectRatioLabel]);
  return (
    <ScrollView contentContainerStyle={styles.report}>
      <Text weight="bold">Available Camera Devices</Text>
      {cameraDevices.list().map(({ id, name, position }) => (
        <View key={id} style={styles.device}>
          {id === device.id && <Icon name="arrow-block-right" size="SMALL" color="BLACK" />}
          <Text>{`${name} (${position})`}</Text>
        </View>
      ))}
      {format && (
        <>
          <Text weight="bold">Format</Text>
          <Text>{`height: ${format.photoHeight}`}</Text>
          <Text>{`width: ${format.photoWidth}`}</Text>
          <Text>{`ratio: ${(format.photoWidth / format.photoHeight).toFixed(2)}`}</Text>
        </>
      )}
      <Text weight="bold">Camera Device</Text>
      <Text>{`maxZoom: ${device.maxZoom}`}</Text>
      <Text>{`minZoom: ${device.minZoom}`}</Text>
      <Text>{`neutralZoom: ${device.neutralZoom}`}</Text>
    </ScrollView>
  );
}

/**
 * Each wrapper supplies a prop for what it encloses, so the result is drawn without props.
 * `withCameraDevice` has to sit inside `withCameraPosition`, because it needs the position to find
 * the device. `Identity` stands in while a value is absent.
 */
const ReportOnSelected = withCameraPosition(
  withCameraDevice(withAspectRatioLabel(Report, Identity), Identity),
  Identity,
);

/** Shows people who look for faults what the phone says of its cameras. */
export function CameraDebugger() {
  const user = useSelector(selectCurrentUser);
  const camera = useSafeContext(CameraSignalContext);
  const [open, show, hide] = useBooleanState();
  // This has to come after the hooks: React needs the same ones called on every draw, even if the
  // debug flag changes in between.
  if (!user?.debug) return null;
  return (
    <>
      <CameraLayoutHeaderButton iconName="puzzle-piece" accessibilityLabel="Debug" onPress={show} />
      <FreeActionSheet open={open} onClose={hide}>
        {/* The sheet is drawn elsewhere, where nothing knows of this camera. */}
        <CameraSignalContext value={camera}>
          <ActionSheetLayoutContent>
            <ReportOnSelected />
          </ActionSheetLayoutContent>
        </CameraSignalContext>
      </FreeActionSheet>
    </>
  );
}

const styles = StyleSheet.create({
  report: { padding: Spacing.S16, gap: Spacing.S4 },
  device: { flexDirection: 'row', alignItems: 'center', gap: Spacing.S4 },
});
