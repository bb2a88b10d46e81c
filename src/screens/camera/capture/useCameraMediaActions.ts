import { useRef } from 'react';
import { usePermissionRequester } from 'shared/components/permissionRequester';
import { isPhoneFull } from 'shared/core/files';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';
import { Permissions, permissions } from 'shared/core/runtime/permissions';
import type { CameraHandle, CapturedMedia } from '../implementations';
import { CameraSignalContext, PermissionSignalContext, useSafeContext } from '../state';
import { takeAsSoonAsPossible, untilTrue } from './readiness';
import { useCameraMediaProcessor } from './useCameraMediaProcessor';
import { useCaptureReports } from './useCaptureReports';

type CameraMediaActionsOptions = {
  uploadContext: MediaSenderContext;
  onPictureTaken: () => void;
  /** Called once the capture is among the files that wait to be sent. */
  onNavigateToPreview: () => void;
};

/** In milliseconds. A phone may need so long for the first picture of a film. */
const SHORTEST_FILM = 2000;

/** What a held shutter leads to. */
type Film = { startedAt?: number; isTooShort: boolean };

/**
 * Takes photos and films. What follows a capture depends on how things were when it began, so each of them keeps the
 * callbacks of its own drawing.
 */
export function useCameraMediaActions({
  uploadContext,
  onPictureTaken,
  onNavigateToPreview,
}: CameraMediaActionsOptions) {
  const { camera, isProcessing, isReady, isRecording, selectedFlashMode } = useSafeContext(CameraSignalContext);
  const { hasAudioRecordingPermission } = useSafeContext(PermissionSignalContext);
  const requestPermission = usePermissionRequester();
  const process = useCameraMediaProcessor({ uploadAttachmentContext: uploadContext });
  const { reportLostCapture, explainRecording } = useCaptureReports();
  /** Nothing while no finger holds the shutter: a film may still be on its way then. */
  const heldFilm = useRef<Film>(undefined);

  const getHandle = (): CameraHandle => {
    const handle = camera.peek().current;
    if (!handle) throw new Error('The camera shows no preview yet');
    return handle;
  };

  const takePhoto = async () => {
    if (isProcessing.peek()) return;
    isProcessing.value = true;
    try {
      const photo = await takeAsSoonAsPossible(async () => getHandle().takePhoto(selectedFlashMode.peek()));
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

  const keepFilm = async (film: Film, media: CapturedMedia) => {
    isProcessing.value = true;
    try {
      await process(media);
    } catch (error) {
      loseFilm(film, error);
      return;
    }
    onNavigateToPreview();
  };

  const loseFilm = (film: Film, error: unknown) => {
    console.error('Error :: onRecordingError :', error);
    isProcessing.value = false;
    if (film.isTooShort && !isPhoneFull(error)) explainRecording();
    else reportLostCapture('cameraRecordError', error);
  };

  const startRecording = async () => {
    const film: Film = { isTooShort: false };
    heldFilm.current = film;
    // It may end before the finger leaves: the phone rings, or has no space left.
    const end = () => {
      if (heldFilm.current !== film) return;
      heldFilm.current = undefined;
      isRecording.value = false;
    };
    try {
      if ((await permissions.statusOf('audio_recording')) === 'denied') {
        const answer = await requestPermission('audio_recording', 'camera-long-press-record-video');
        hasAudioRecordingPermission.value = Permissions.convertStatusToBoolean(answer);
        return;
      }
      // The shutter is red by now: a film that only had to wait for the photo before it is not left out.
      await untilTrue(() => isReady.value && !isProcessing.value);
      // The finger has left meanwhile: nothing would end the film.
      if (heldFilm.current !== film) return;
      getHandle().startRecording(
        selectedFlashMode.peek(),
        (media) => {
          end();
          void keepFilm(film, media);
        },
        (error) => {
          end();
          loseFilm(film, error);
        },
        // Until then the stopwatch would count what is in no film.
        () => {
          if (heldFilm.current === film) isRecording.value = true;
        },
      );
      film.startedAt = performance.now();
    } catch (error) {
      console.error('Error :: startRecording :', error);
      isProcessing.value = false;
      reportLostCapture('cameraRecordError', error);
    }
  };

  const stopRecording = async () => {
    const film = heldFilm.current;
    heldFilm.current = undefined;
    isRecording.value = false;
    if (film?.startedAt === undefined) return;
    film.isTooShort = performance.now() - film.startedAt < SHORTEST_FILM;
    // Until the film is there. The camera can't begin another one meanwhile.
    isProcessing.value = true;
    try {
      await getHandle().stopRecording();
    } catch (error) {
      console.error('Error :: stopRecording', error);
      isProcessing.value = false;
    }
  };

  return { takePhoto, startRecording, stopRecording };
}
