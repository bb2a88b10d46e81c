/*
 * Fills the screen with a translated title and a footer that asks for the camera permission. The
 * footer hands over the promise of the user's answer, and its outcome goes into the shared
 * permission signal, so whoever follows that signal hears of it without being called from here.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { PermissionRequesterFooter } from 'shared/components/permissionRequester';
import { type PermissionStatus, Permissions } from 'shared/core/runtime/permissions';
import { PaddedSafeAreaView, Spacing, Text } from 'shared/uiKit';
import { PermissionSignalContext, useSafeContext } from '../state';

/** In place of the camera, for whoever has refused it. */
export function NeedCameraPermission() {
  const { t } = useTranslation();
  const { hasCameraPermission } = useSafeContext(PermissionSignalContext);
  const follow = async (answer: Promise<PermissionStatus>) => {
    // The signal keeps its former value until the answer is in; a promise that fails leaves it as
    // it was.
    hasCameraPermission.value = Permissions.convertStatusToBoolean(await answer);
  };
  return (
    <PaddedSafeAreaView style={styles.column}>
      <Text weight="bold" size="TITLE" color="WHITE" style={styles.centred}>
        {t('camera.needPermission')}
      </Text>
      <PermissionRequesterFooter type="camera" color="WHITE" onRequestPromise={follow} />
    </PaddedSafeAreaView>
  );
}

const styles = StyleSheet.create({
  column: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: Spacing.S24, paddingHorizontal: Spacing.S16 },
  centred: { textAlign: 'center' },
});
