/*
 * Lays out the row above the preview, with closing on the left and the camera's settings on the
 * right. Each setting's button reads its own signals, shows itself only if the camera offers a
 * choice to work with, and on a press writes the value that its cycle function returns. The header
 * itself passes nothing down to them.
 */
import { memo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { constants } from 'shared/core/domain/constants';
import { Spacing } from 'shared/uiKit';
import { cycleAspectRatio, cycleCameraPosition, cycleFlashMode, getIconFromFlashMode } from '../characteristics';
import { CameraDebugger } from '../debugger';
import { CameraSignalContext, useSafeContext, useSignalState, useSignalValue } from '../state';
import { CameraLayoutHeaderButton } from './CameraLayoutHeaderButton';
import { HEADER_HEIGHT } from './geometry';

function AspectRatioButton() {
  const labels = useSignalValue(useSafeContext(CameraSignalContext).availableAspectRatioLabels);
  const [selected, select] = useSignalState(CameraSignalContext, 'selectedAspectRatioLabel');
  // A ref, as the time of the last change needs no render. Negative infinity makes the first press
  // pass: the time since then is infinite, never below the throttle.
  const changedAt = useRef(Number.NEGATIVE_INFINITY);
  if (labels.length === 0) return null;
  const change = () => {
    // Presses that come too early are dropped, not queued. They leave `changedAt` alone, so
    // tapping on doesn't prolong the wait.
    if (!selected || performance.now() - changedAt.current < constants.CAMERA_FORMAT_THROTTLE) return;
    changedAt.current = performance.now();
    select(cycleAspectRatio(labels, selected));
  };
  return <CameraLayoutHeaderButton text={selected} onPress={change} />;
}

function FlashButton() {
  const { t } = useTranslation();
  const canToggle = useSignalValue(useSafeContext(CameraSignalContext).canToggleFlash);
  const [selected, select] = useSignalState(CameraSignalContext, 'selectedFlashMode');
  // Hidden both when the flash can't be toggled and while no mode is selected, so the icon and the
  // next mode below always have one to start from.
  if (!canToggle || !selected) return null;
  return (
    <CameraLayoutHeaderButton
      iconName={getIconFromFlashMode(selected)}
      accessibilityLabel={t('toggleCameraFlash')}
      onPress={() => select(cycleFlashMode(selected))}
    />
  );
}

function PositionButton() {
  const { t } = useTranslation();
  const positions = useSignalValue(useSafeContext(CameraSignalContext).availableCameraPositions);
  const [selected, select] = useSignalState(CameraSignalContext, 'selectedCameraPosition');
  if (positions.length === 0) return null;
  // Unlike the flash button, this one is drawn even before a position is selected; until then a
  // press does nothing.
  return (
    <CameraLayoutHeaderButton
      iconName="camera-switch"
      accessibilityLabel={t('switchCamera')}
      onPress={() => selected && select(cycleCameraPosition(positions, selected))}
    />
  );
}

/**
 * `memo` spares the header a render with its parent only while `onClose` stays the same function,
 * so the parent should keep it stable.
 */
export const CameraLayoutHeader = memo(function CameraLayoutHeader({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation();
  return (
    <View style={styles.header}>
      <CameraLayoutHeaderButton iconName="x-close" accessibilityLabel={t('close')} onPress={onClose} />
      <View style={styles.gap} />
      <AspectRatioButton />
      <FlashButton />
      <PositionButton />
      <CameraDebugger />
    </View>
  );
});

const styles = StyleSheet.create({
  header: {
    height: HEADER_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.S8,
    paddingVertical: Spacing.S4,
  },
  gap: { flex: 1 },
});
