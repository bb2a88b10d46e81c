import { CameraPreview, type CameraPreviewHandle, type CameraPreviewProps } from 'platform/camera';
import { type RefObject, useImperativeHandle, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { type Accessor, fileAllocator } from 'shared/core/files';
import { Color, Spacing, Text } from 'shared/uiKit';
import { CameraSignalContext, useSafeContext } from '../state';
import type { CameraHandle } from './types';

/** Half a minute takes some six megabytes. */
const FILM_BITS_PER_SECOND = 1_500_000;

const getPreview = (preview: RefObject<CameraPreviewHandle | null>): CameraPreviewHandle => {
  if (!preview.current) throw new Error('The preview is not ready');
  return preview.current;
};

/** The phone leaves its captures where they don't last. */
const keep = ({ path, extension }: { path: string; extension: string }, accessor: Accessor) =>
  fileAllocator.permanentFromExternallyAllocatedDevicePath(path, accessor, extension);

type DevicePreviewProps = Omit<
  CameraPreviewProps,
  'filmBitRate' | 'frameRate' | 'onReady' | 'onInterruption' | 'onError' | 'ref'
> & {
  /** Whom the captures' files belong to until they are sent. */
  accessor: Accessor;
  onReady?: () => void;
};

/** The preview of one camera, through which the shutter takes pictures and films. */
export function DevicePreview({ accessor, onReady, style, ...preview }: DevicePreviewProps) {
  const { t } = useTranslation();
  const { camera, isReady } = useSafeContext(CameraSignalContext);
  const platformPreview = useRef<CameraPreviewHandle>(null);
  const [trouble, setTrouble] = useState<'camera.inUse' | 'unknown'>();
  const { orientation, device } = preview;

  useImperativeHandle(
    camera.peek(),
    (): CameraHandle => ({
      async takePhoto(flashMode) {
        const { width, height, ...photo } = await getPreview(platformPreview).takePhoto(flashMode);
        return { type: 'image', path: await keep(photo, accessor), width, height, orientation };
      },
      startRecording(flashMode, onFinished, onError) {
        const record = async () => {
          const { duration, ...film } = await getPreview(platformPreview).record({ isLit: flashMode === 'on' });
          onFinished({ type: 'video', path: await keep(film, accessor), duration });
        };
        record().catch(onError);
      },
      stopRecording: () => getPreview(platformPreview).stopRecording(),
      focus: (point) => getPreview(platformPreview).focus(point),
    }),
    [accessor, orientation],
  );

  const explain = (reason: typeof trouble) => {
    setTrouble(reason);
    // Without a picture there are still these words to see.
    isReady.value = true;
  };

  return (
    // Fingers zoom on it, and a phone leaves out what only gives others their place.
    <View style={style} collapsable={false}>
      <CameraPreview
        {...preview}
        ref={platformPreview}
        style={styles.fill}
        filmBitRate={FILM_BITS_PER_SECOND}
        // The front lens has little light.
        frameRate={device.position === 'front' ? 20 : 30}
        onReady={() => {
          explain(undefined);
          onReady?.();
        }}
        onInterruption={(isInterrupted) => explain(isInterrupted ? 'camera.inUse' : undefined)}
        onError={(error) => {
          console.error('The camera has stopped', error);
          explain('unknown');
        }}
      />
      {trouble && (
        <View style={styles.note} accessibilityLiveRegion="polite">
          <Text weight="bold" color="WHITE" style={styles.words}>
            {t(trouble)}
          </Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  note: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    padding: Spacing.S16,
    backgroundColor: Color.BLACK,
  },
  words: { textAlign: 'center' },
});
