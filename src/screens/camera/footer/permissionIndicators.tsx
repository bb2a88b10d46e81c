/*
 * Draws a red button for a permission that is known to be missing, and asks for that permission
 * when it is pressed. Both exported indicators only fill in the props of one private component,
 * which reads and writes a signal of `PermissionSignalContext`. The answer goes back into that
 * signal, so a grant makes the button vanish without any state of its own.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { usePermissionRequester } from 'shared/components/permissionRequester';
import { Permissions, type PermissionType } from 'shared/core/runtime/permissions';
import { alphaHex, Color, Icon, type IconProps, Pressable, Radius, Spacing } from 'shared/uiKit';
import { PermissionSignalContext, useSignalState } from '../state';

type PermissionIndicatorProps = {
  /**
   * Names the signal that is read and written. It must belong to the same permission as `type`, or
   * the answer for one would be stored under the other.
   */
  field: 'hasAudioRecordingPermission' | 'hasLocationPermission';
  iconName: IconProps['name'];
  accessibilityLabel: string;
  type: PermissionType;
  trackingFrom: string;
};

/** Shows that something is missing from the captures, and gives it back. */
function PermissionIndicator({ field, iconName, accessibilityLabel, type, trackingFrom }: PermissionIndicatorProps) {
  const [isGranted, setGranted] = useSignalState(PermissionSignalContext, field);
  const requestPermission = usePermissionRequester();
  // Only an explicit `false` shows the button. While the status is still undefined nothing is
  // drawn, so it doesn't flash up before the answer is known.
  if (isGranted !== false) return null;
  const ask = async () => {
    try {
      setGranted(Permissions.convertStatusToBoolean(await requestPermission(type, trackingFrom)));
    } catch (error) {
      // A failed request leaves the signal untouched: the button stays and can be pressed again.
      console.error('Cannot ask for a permission', type, error);
    }
  };
  return (
    <Pressable accessibilityLabel={accessibilityLabel} onPress={ask} style={styles.indicator}>
      <Icon name={iconName} size="LARGE" color="RED_TOMATO" />
    </Pressable>
  );
}

export function AudioRecordingPermissionIndicator() {
  const { t } = useTranslation();
  return (
    <PermissionIndicator
      field="hasAudioRecordingPermission"
      iconName="microphone-off-01"
      accessibilityLabel={t('camera.authorizeAudioRecording')}
      type="audio_recording"
      trackingFrom="camera-enable-microphone"
    />
  );
}

export function LocationPermissionIndicator() {
  const { t } = useTranslation();
  return (
    <PermissionIndicator
      field="hasLocationPermission"
      iconName="navigation-pointer-off-01"
      accessibilityLabel={t('camera.authorizeLocation')}
      type="location"
      trackingFrom="camera-enable-location"
    />
  );
}

const styles = StyleSheet.create({
  // Larger than the icon's place, for gloves, and darker than other buttons: red needs it on a bright sky.
  indicator: {
    margin: -Spacing.S8,
    padding: Spacing.S8,
    borderRadius: Radius.MAXIMUM,
    backgroundColor: alphaHex(Color.BLACK, 0.75),
  },
});
