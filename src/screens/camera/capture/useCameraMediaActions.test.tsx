/*
 * Runs the capture hook against a pretend camera, with working signals for its state and
 * permissions and a store that records what is dispatched. `openCamera` builds all of this and
 * hands back the hook's functions beside the pretend parts, so a test can press, let go or make
 * the camera fail, and then look at signals, files and alerts. `stopRecording` doesn't wait until
 * a film is processed, so tests that look at what became of one call `settle` first.
 */
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { PermissionRequesterContext } from 'shared/components/permissionRequester/PermissionRequesterContext';
import { FileStorageError, fileAllocator, galleryHandler, imageHelper } from 'shared/core/files';
import { geolocationService } from 'shared/core/positionWatcher';
import { type PermissionStatus, permissions } from 'shared/core/runtime/permissions';
import { useMeshContextSetup } from 'shared/uiKit/hooks';
import type { CameraHandle, CapturedMedia } from '../implementations';
import { buildCameraState, buildSignalRecord, CameraSignalContext, PermissionSignalContext } from '../state';
import { useCameraMediaActions } from './useCameraMediaActions';

// A fixed id makes the name of the file predictable: "new.jpg".
jest.mock('shared/core/runtime/device', () => ({ uuid: () => 'new' }));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => null, setItem: async () => {} } }));

const photo: CapturedMedia = {
  type: 'image',
  path: 'file:///a.jpg',
  width: 3000,
  height: 4000,
  orientation: 'portrait',
};
const film: CapturedMedia = { type: 'video', path: 'file:///a.mp4', duration: 2 };
/**
 * A timer fires only after the promise callbacks that are already queued, and those they queue in
 * turn. This lets work finish that nobody awaits, such as `keepFilm`.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

/** A camera whose films end when they are told to, as a phone's do. */
async function openCamera({ microphone = 'granted' as PermissionStatus } = {}) {
  // The hook logs each failure, and several tests cause some on purpose.
  jest.spyOn(console, 'error').mockImplementation();
  jest.spyOn(permissions, 'statusOf').mockImplementation(async () => microphone);
  jest.spyOn(fileAllocator, 'size').mockResolvedValue(1234);
  jest.spyOn(imageHelper, 'getQuality').mockResolvedValue('hd');
  jest.spyOn(geolocationService, 'getWatchedPositionRequestId').mockReturnValue('place');
  jest.spyOn(galleryHandler, 'autoSaveToGallery').mockResolvedValue(undefined);

  // The arguments of the film under way: the flash mode, then the callbacks for the finished film,
  // for an error and for the beginning.
  let running: Parameters<CameraHandle['startRecording']> | undefined;
  const handle = {
    takePhoto: jest.fn(async () => photo),
    startRecording: jest.fn((...recording: Parameters<CameraHandle['startRecording']>) => {
      running = recording;
      // Reports the beginning at once, so `isRecording` is already true when `startRecording`
      // resolves.
      recording[3]();
    }),
    stopRecording: jest.fn(async () => {
      if (!running) throw new Error('Nothing is being recorded');
      // The film arrives through the callback, not as the result of `stopRecording`.
      running[1](film);
      running = undefined;
    }),
    focus: jest.fn(),
  } satisfies CameraHandle;
  // With `isReady` true and nothing in process, `startRecording` passes its wait at once. A test
  // that wants it to wait has to keep `isProcessing` set.
  const state = buildSignalRecord({ ...buildCameraState({} as never), isReady: true, camera: { current: handle } });
  const permissionRecord = buildSignalRecord({
    hasCameraPermission: true as boolean | undefined,
    hasAudioRecordingPermission: undefined as boolean | undefined,
    hasLocationPermission: undefined as boolean | undefined,
  });
  const actions: UnknownAction[] = [];
  // `push` returns the new length, which is never zero here, so each action is recorded and also
  // changes the state.
  const store = configureStore({ reducer: (count = 0, action) => (actions.push(action) ? count + 1 : count) });
  const request = jest.fn(async (): Promise<PermissionStatus> => 'granted');

  const wrapper = ({ children }: PropsWithChildren) => {
    const requester = useMeshContextSetup({
      request,
      currentPermissionRequest: undefined,
      clearCurrentPermissionRequest: () => {},
    });
    return (
      <Provider store={store}>
        <PermissionRequesterContext value={requester}>
          <PermissionSignalContext value={permissionRecord}>
            <CameraSignalContext value={state}>{children}</CameraSignalContext>
          </PermissionSignalContext>
        </PermissionRequesterContext>
      </Provider>
    );
  };
  const onNavigateToPreview = jest.fn();
  const options = {
    uploadContext: { type: 'room', roomId: 'site' } as const,
    onPictureTaken: () => {},
    onNavigateToPreview,
  };
  // The functions are those of the first drawing and stay so for the whole test. They still see
  // later changes, since they read signals and a ref.
  const { result } = await renderHook(() => useCameraMediaActions(options), { wrapper });
  return {
    ...result.current,
    handle,
    state,
    permissionRecord,
    request,
    onNavigateToPreview,
    /** What came among the files to be sent. */
    getFiles: () =>
      actions.flatMap(({ type, payload }) =>
        type === 'ADD_FILES_SENDER_BUCKET' ? (payload as { files: { contentType: string }[] }).files : [],
      ),
    getAlerts: (kind = '@alert/ERROR_SHOW') => actions.flatMap(({ type, payload }) => (type === kind ? [payload] : [])),
  };
}

test('two quick taps are one photo, also before the camera is ready, described for the one who sends it', async () => {
  const camera = await openCamera();
  // The first attempt fails, and `takeAsSoonAsPossible` tries again after 150 ms, well within its
  // patience of 2500 ms.
  camera.handle.takePhoto.mockRejectedValueOnce(new Error('The camera shows nothing'));
  // The first call sets `isProcessing` before it awaits anything, so the second one finds it set
  // and returns.
  await Promise.all([camera.takePhoto(), camera.takePhoto()]);
  expect(camera.getFiles()).toEqual([
    expect.objectContaining({
      contentType: 'image',
      filename: 'new.jpg',
      path: 'file:///a.jpg',
      size: 1234,
      quality: 'hd',
      coordinatesRequestId: 'place',
    }),
  ]);
  expect(camera.onNavigateToPreview).toHaveBeenCalledTimes(1);
});

test('a film ends when the finger leaves', async () => {
  const camera = await openCamera();
  await camera.startRecording();
  expect(camera.state.isRecording.value).toBe(true);
  await camera.stopRecording();
  // `stopRecording` has resolved, but `keepFilm` may still be processing the film.
  await settle();
  expect(camera.state.isRecording.value).toBe(false);
  expect(camera.getFiles()).toEqual([expect.objectContaining({ contentType: 'video', path: 'file:///a.mp4' })]);
  expect(camera.onNavigateToPreview).toHaveBeenCalledTimes(1);
});

test('a finger that leaves before the film has begun leaves none running, and the next press films', async () => {
  const camera = await openCamera();
  const start = camera.startRecording();
  // The finger leaves while `startRecording` still awaits the state of the microphone.
  // `stopRecording` clears the held film and, as nothing has started, leaves the camera alone;
  // `startRecording` then sees that its film is no longer held and gives up.
  await Promise.all([start, camera.stopRecording()]);
  expect(camera.handle.startRecording).not.toHaveBeenCalled();
  expect(camera.state.isRecording.value).toBe(false);
  await camera.startRecording();
  expect(camera.state.isRecording.value).toBe(true);
});

test('a film that was let go at once has no picture, which is no error, and the next one waits for its end', async () => {
  const camera = await openCamera();
  // An empty file stands for the film without a picture.
  jest.mocked(fileAllocator.size).mockResolvedValueOnce(0);
  // This stop resolves without handing over a film, so `isProcessing` stays true and holds back
  // the next press.
  camera.handle.stopRecording.mockResolvedValueOnce(undefined);
  await camera.startRecording();
  await camera.stopRecording();
  const next = camera.startRecording();
  await settle();
  expect(camera.handle.startRecording).toHaveBeenCalledTimes(1);

  // Now the first film arrives late. Processing it fails, and as it was held for less than 2000
  // ms, a hint is shown instead of an error. That failure also resets `isProcessing`, which lets
  // the second film begin.
  camera.handle.startRecording.mock.lastCall?.[1](film);
  await next;
  expect(camera.getAlerts('@alert/INFO_SHOW')).toEqual([{ title: 'camera.recordVideoHint' }]);
  expect(camera.getFiles()).toHaveLength(0);
  expect(camera.handle.startRecording).toHaveBeenCalledTimes(2);
});

// Only "denied" leads to a question, and that press films nothing even if the answer is yes, since
// the finger is busy with the dialog. "blocked" films without asking.
test.each<[PermissionStatus, { films: number; requests: number }]>([
  ['denied', { films: 0, requests: 1 }],
  ['blocked', { films: 1, requests: 0 }],
])('with a microphone that is %s, a press leads to %j', async (microphone, { films, requests }) => {
  const camera = await openCamera({ microphone });
  await camera.startRecording();
  await camera.stopRecording();
  await settle();
  expect(camera.getFiles()).toHaveLength(films);
  expect(camera.request).toHaveBeenCalledTimes(requests);
  // The granted answer is stored as true. Without a question the signal keeps its first value.
  expect(camera.permissionRecord.hasAudioRecordingPermission.value).toBe(requests > 0 ? true : undefined);
});

test('a lost capture is told, and the shutter works again', async () => {
  const camera = await openCamera();
  // Full storage ends the attempts at once. Another error would be tried again, and as only one
  // call is set to fail, the photo would succeed.
  camera.handle.takePhoto.mockRejectedValueOnce(new FileStorageError('No space left'));
  await camera.takePhoto();
  await camera.startRecording();
  // The film breaks off while the shutter is still held, so the callback itself has to end the
  // recording, with no `stopRecording` to do it.
  camera.handle.startRecording.mock.lastCall?.[2](new Error('ERROR_INSUFFICIENT_STORAGE'));
  expect(camera.state.isRecording.value).toBe(false);
  expect(camera.getAlerts()).toEqual([
    { title: 'cameraTakePictureError', message: 'noSpaceLeft' },
    { title: 'cameraRecordError', message: 'noSpaceLeft' },
  ]);
  expect(camera.getFiles()).toHaveLength(0);
  // Works only if both failures have reset `isProcessing`; otherwise the tap would be ignored.
  await camera.takePhoto();
  expect(camera.getFiles()).toHaveLength(1);
});

test('what is still being taken when the user throws all away goes too, without a word', async () => {
  const camera = await openCamera();
  const deletion = jest.spyOn(fileAllocator, 'delete').mockResolvedValue(undefined);
  // Not awaited: the camera has been asked for the photo, but its answer is handled only after the
  // next line has set `isDiscarded`.
  const shot = camera.takePhoto();
  camera.state.isDiscarded.value = true;
  await shot;
  expect(deletion).toHaveBeenCalledWith(photo.path);
  expect(camera.getFiles()).toHaveLength(0);
  expect(camera.getAlerts()).toHaveLength(0);
  // `takePhoto` goes on to the preview whenever `process` returns normally, so a discarded capture
  // has to end as a rejection, and one that raises no alert.
  expect(camera.onNavigateToPreview).not.toHaveBeenCalled();
});
