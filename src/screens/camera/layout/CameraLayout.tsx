/*
 * Lays the camera's controls over its viewport and connects the hooks behind them. The upload
 * context leads to a bucket id and its files, which feed the close handler, the step after a
 * capture and the footer. From the outside in, the wrappers wait for the screen's transition, show
 * a back header until an implementation is known, and create the camera state that the body's
 * hooks read.
 */
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { ModernFileHelper } from 'shared/core/files';
import { Color, PaddedSafeAreaView, Spacing } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import { BackHeader } from '../BackHeader';
import {
  AudioRecordingPermissionIndicator,
  CameraLayoutFooter,
  LocationPermissionIndicator,
  RecordingTimer,
} from '../footer';
import { CameraLayoutHeader, HEADER_HEIGHT } from '../header';
import { type CameraImplementation, withCameraImplementation } from '../implementations';
import { CameraParamsSignalContext } from '../state';
import { CameraWithBounds } from '../viewport';
import { ensureDoneAnimating } from './ensureDoneAnimating';
import { useCameraCloseHandler } from './useCameraCloseHandler';
import { useMediaPreviewNavigation } from './useMediaPreviewNavigation';
import { useMultiShotParams } from './useMultiShotParams';
import { useResetProcessing } from './useResetProcessing';
import { useSaveSelectedPreferences } from './useSaveSelectedPreferences';
import { withCameraSignalContext } from './withCameraSignalContext';

/**
 * The first hook called here comes from a prop. Another implementation given to a mounted body
 * could change the order of hooks, which React forbids.
 */
function CameraLayoutBody({ implementation }: { implementation: CameraImplementation }) {
  // Restores the choices that the next one saves.
  implementation.usePushCameraDeviceCharacteristics();
  useSaveSelectedPreferences();
  useResetProcessing();
  // Recording is allowed unless the parameters forbid it.
  const { uploadContext, preventRecording = false } = useMeshContext(CameraParamsSignalContext);
  const { contextId, files, hasMultipleShots } = useMultiShotParams(uploadContext);
  // Keeps the same array until the files change. Files that are no media are left out here but
  // still count for hasMultipleShots.
  const medias = useMemo(() => files.filter(ModernFileHelper.isMedia), [files]);
  const close = useCameraCloseHandler({ contextId });
  const navigateToMediaPreview = useMediaPreviewNavigation(hasMultipleShots);
  // The viewport comes first, so the later siblings are drawn over it. With box-none, touches that
  // miss the controls in the upper part reach the viewport.
  return (
    <PaddedSafeAreaView style={styles.screen}>
      <View style={styles.layout}>
        <View style={StyleSheet.absoluteFill}>
          <CameraWithBounds />
        </View>
        <View pointerEvents="box-none">
          <CameraLayoutHeader onClose={close} />
          <RecordingTimer />
          <View style={styles.indicators} pointerEvents="box-none">
            <AudioRecordingPermissionIndicator />
            <LocationPermissionIndicator />
          </View>
        </View>
        <CameraLayoutFooter
          uploadContext={uploadContext}
          preventRecording={preventRecording}
          onNavigateToMediaPreview={navigateToMediaPreview}
          hasMultipleShots={hasMultipleShots}
          medias={medias}
        />
      </View>
    </PaddedSafeAreaView>
  );
}

/** The preview with all that is pressed to take pictures. It needs the camera's permission. */
export const CameraLayout = ensureDoneAnimating(
  withCameraImplementation(withCameraSignalContext(CameraLayoutBody), BackHeader),
);

/**
 * The viewport is positioned absolutely and takes no part in the flow, so space-between puts the
 * upper part at the top edge and the footer at the bottom.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: Color.BLACK },
  layout: { flex: 1, justifyContent: 'space-between' },
  indicators: { position: 'absolute', top: HEADER_HEIGHT, right: 0, padding: Spacing.S16, gap: Spacing.S16 },
});
