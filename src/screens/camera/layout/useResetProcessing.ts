import { useFocusEffect } from '@react-navigation/native';
import { CameraSignalContext, useSafeContext, useSignalBatchCallback } from '../state';

/** A capture that led to the media sender leaves the shutter locked: whoever comes back finds it free. */
export function useResetProcessing(): void {
  const { isProcessing } = useSafeContext(CameraSignalContext);
  useFocusEffect(
    useSignalBatchCallback(() => {
      isProcessing.value = false;
    }),
  );
}
