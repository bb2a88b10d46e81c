import { useRef } from 'react';
import { usePermissionRequester } from 'shared/components/permissionRequester';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { Permissions, permissions } from 'shared/core/runtime/permissions';
import type { CameraHandle, CapturedMedia } from '../implementations';
import { CameraSignalContext, PermissionSignalContext, useSafeContext } from '../state';
import { useCameraMediaProcessor } from './useCameraMediaProcessor';
import { useReportLostCapture } from './useReportLostCapture';

type CameraMediaActionsOptions = {
  uploadContext: MediaSenderContext;
  onPictureTaken: () => void;
  /** Called once the capture is among the files that wait to be sent. */
  onNavigateToPreview: () => void;
};

/**
 * Takes photos and films. What follows a capture depends on how things were when it began, so each of them keeps the
 * callbacks of its own drawing.
 */
export function useCameraMediaActions({
  uploadContext,
  onPictureTaken,
  onNavigateToPreview,
}: CameraMediaActionsOptions) {
  const { camera, isProcessing, isRecording, selectedFlashMode } = useSafeContext(CameraSignalContext);
  const { hasAudioRecordingPermission } = useSafeContext(PermissionSignalContext);
  const requestPermission = usePermissionRequester();
  const process = useCameraMediaProcessor({ uploadAttachmentContext: uploadContext });
  const reportLostCapture = useReportLostCapture();
  /** The press that wants a film, for as long as it lasts. */
  const press = useRef<symbol>(undefined);

  const getHandle = (): CameraHandle => {
    const handle = camera.peek().current;
    if (!handle) throw new Error('The camera shows no preview yet');
    return handle;
  };

  const takePhoto = async () => {
    if (isProcessing.peek()) return;
    isProcessing.value = true;
    try {
      const photo = await getHandle().takePhoto(selectedFlashMode.peek());
      onPictureTaken();
      await process(photo);
    } catch (error) {
      console.error('Error :: takePhoto :', error);
      isProcessing.value = false;
      reportLostCapture('cameraTakePictureError', error);
      return;
    }
    onNavigateToPreview();
  };

  const keepFilm = async (film: CapturedMedia) => {
    isRecording.value = false;
    isProcessing.value = true;
    try {
      await process(film);
    } catch (error) {
      loseFilm(error);
      return;
    }
    onNavigateToPreview();
  };

  const loseFilm = (error: unknown) => {
    console.error('Error :: onRecordingError :', error);
    isRecording.value = false;
    isProcessing.value = false;
    reportLostCapture('cameraRecordError', error);
  };

  const startRecording = async () => {
    if (isProcessing.peek()) return;
    const thisPress = Symbol('press');
    press.current = thisPress;
    try {
      if ((await permissions.statusOf('audio_recording')) === 'denied') {
        const answer = await requestPermission('audio_recording', 'camera-long-press-record-video');
        hasAudioRecordingPermission.value = Permissions.convertStatusToBoolean(answer);
        return;
      }
      // The finger has left meanwhile: nothing would end the film.
      if (press.current !== thisPress) return;
      getHandle().startRecording(selectedFlashMode.peek(), keepFilm, loseFilm);
      isRecording.value = true;
    } catch (error) {
      console.error('Error :: startRecording :', error);
      isProcessing.value = false;
      reportLostCapture('cameraRecordError', error);
    }
  };

  const stopRecording = async () => {
    press.current = undefined;
    // The press has only asked for the microphone, was too short, or its film has ended by itself.
    if (!isRecording.peek()) return;
    try {
      await getHandle().stopRecording();
    } catch (error) {
      console.error('Error :: stopRecording', error);
      isProcessing.value = false;
    } finally {
      isRecording.value = false;
    }
  };

  return { takePhoto, startRecording, stopRecording };
}
