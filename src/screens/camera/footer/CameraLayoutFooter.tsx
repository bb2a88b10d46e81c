/*
 * Lays out the foot of the camera screen: the zoom indicator above a row with the gallery button,
 * the shutter and, at times, a button to the preview. It joins the capture hooks to these controls
 * and tells its parent when to move on to the preview. Presses on the shutter go to the capture
 * actions, which get the upload context, while overlay and multi-shot mode are shared through the
 * camera signals.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { constants } from 'shared/core/domain/constants';
import type { ModernFile } from 'shared/core/files';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { Spacing } from 'shared/uiKit';
import { useCameraMediaActions, useOpenMediaGallery } from '../capture';
import { CameraSignalContext, useSafeContext, useSignalValue } from '../state';
import { CameraLayoutFooterButton } from './CameraLayoutFooterButton';
import { MediaPreviewButton } from './mediaPreview/MediaPreviewButton';
import { CameraButton } from './shutter/CameraButton';
import { CAMERA_BUTTON_SIZE } from './shutter/geometry';
import { ZoomIndicator } from './zoom/ZoomIndicator';

type CameraLayoutFooterProps = {
  uploadContext: MediaSenderContext;
  preventRecording: boolean;
  /** Told whether something has just been added to what waits to be sent. */
  onNavigateToMediaPreview: (hasAdded: boolean) => void;
  /**
   * Not enough by itself: the preview button also needs multi-shot mode to be on.
   */
  hasMultipleShots: boolean;
  medias: readonly ModernFile[];
};

/**
 * `memo` compares the props shallowly, so a parent that passes a new callback or a new `medias`
 * array each time draws the footer again.
 */
export const CameraLayoutFooter = memo(function CameraLayoutFooter({
  uploadContext,
  preventRecording,
  onNavigateToMediaPreview,
  hasMultipleShots,
  medias,
}: CameraLayoutFooterProps) {
  const { t } = useTranslation();
  const { animatedCameraOverlay, isMultiShotEnabled } = useSafeContext(CameraSignalContext);
  const isMultiShot = useSignalValue(isMultiShotEnabled);
  // Shared by the gallery and the capture actions, so both report true. The gallery calls it only
  // after its files are in the bucket. The preview button passes false, since pressing it adds
  // nothing.
  const onNavigateToPreview = () => onNavigateToMediaPreview(true);
  const openGallery = useOpenMediaGallery({ uploadContext, onNavigateToPreview });
  const { takePhoto, startRecording, stopRecording } = useCameraMediaActions({
    uploadContext,
    // The overlay is looked up at the moment of the picture, not when the footer is drawn. If none
    // is mounted by then, the animation is skipped.
    onPictureTaken: () => animatedCameraOverlay.peek().current?.animateSnap(),
    onNavigateToPreview,
  });
  // With `box-none` the containers themselves take no touches, only their children do, so the gaps
  // between the buttons don't block what lies beneath.
  return (
    <View style={styles.footer} pointerEvents="box-none">
      <ZoomIndicator />
      <View style={styles.row} pointerEvents="box-none">
        <View style={[styles.side, styles.left]} pointerEvents="box-none">
          <CameraLayoutFooterButton iconName="image-03" accessibilityLabel={t('fromGallery')} onPress={openGallery} />
        </View>
        <CameraButton
          delayBeforeRecording={constants.PRESS_TO_RECORD_DELAY}
          preventRecording={preventRecording}
          onTakePhoto={takePhoto}
          onStartRecording={startRecording}
          onStopRecording={stopRecording}
        />
        <View style={[styles.side, styles.right]} pointerEvents="box-none">
          {isMultiShot && hasMultipleShots && (
            <MediaPreviewButton
              accessibilityLabel={t('camera.goToMediaPreview')}
              medias={medias}
              onPress={() => onNavigateToMediaPreview(false)}
            />
          )}
        </View>
      </View>
    </View>
  );
});

/**
 * Both sides have `flex: 1` and share the remaining width equally, which keeps the shutter in the
 * middle even when the right side is empty. The row takes its height from the shutter's size, so
 * it doesn't depend on which buttons show.
 */
const styles = StyleSheet.create({
  footer: { gap: Spacing.S24, paddingHorizontal: Spacing.S24, paddingBottom: Spacing.S24 },
  row: { flexDirection: 'row', alignItems: 'center', height: CAMERA_BUTTON_SIZE },
  side: { flex: 1 },
  left: { alignItems: 'flex-start' },
  right: { alignItems: 'flex-end' },
});
