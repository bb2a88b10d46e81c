/*
 * Checks what publish sends while positions are still unknown. The position service is replaced by
 * promises that each test answers by hand, and the sent files are read from the actions that
 * reached the store. Both tests share one store, so the bucket is emptied before each.
 */
import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { AppState } from 'react-native';
import { Provider } from 'react-redux';
import { MentionAwareText } from 'shared/core/domain/inputPartition';
import { type ModernFile, ModernFileHelper } from 'shared/core/files';
import { addFilesSenderBucket, fileBucketReducers, removeFilesSenderBucket } from 'shared/core/modules/fileBucket';
import { uploadFilesRequest } from 'shared/core/modules/room';
import { geolocationService } from 'shared/core/positionWatcher';
import { usePublish } from './usePublish';

const mockLeaveFor = jest.fn();
jest.mock('src/navigation', () => ({
  // The screen counts as being in front, so publish goes on to `leaveFor` after sending.
  useIsInFront: () => () => true,
  useNavigationService: () => ({ leaveFor: mockLeaveFor }),
}));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => null, setItem: async () => {} } }));

const capture = (name: string): ModernFile => ({
  ...ModernFileHelper.image(name, `file:///${name}`, { quality: 'hd' }),
  coordinatesRequestId: name,
});

/**
 * By request id: calling an entry makes that position known.
 */
const answers = new Map<string, () => void>();
const store = configureStore({ reducer: { fileBucket: fileBucketReducers } });
/**
 * The spy still passes actions on to the store, so buckets really change while the calls are
 * recorded.
 */
const dispatch = jest.spyOn(store, 'dispatch');
const stage = (name: string) =>
  store.dispatch(addFilesSenderBucket({ context: { type: 'room', roomId: 'site' }, files: [capture(name)] }));
const findSent = () => dispatch.mock.calls.map(([action]) => action).find(uploadFilesRequest.match)?.payload.files;

async function renderPublish() {
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const caption = MentionAwareText.fromInputPartition(
    () => {},
    [],
    () => '',
  );
  const context = { type: 'room', roomId: 'site' } as const;
  return (await renderHook(() => usePublish(context, caption, 'standard'), { wrapper })).result;
}

beforeEach(() => {
  // Comes before `mockClear`, so that this action is not among the recorded ones.
  store.dispatch(removeFilesSenderBucket({ id: 'site', emptyAll: true }));
  dispatch.mockClear();
  mockLeaveFor.mockClear();
  jest
    .spyOn(geolocationService, 'resolveWatchedPositionRequestId')
    .mockImplementation(
      (id) => new Promise((resolve) => answers.set(id, () => resolve({ latitude: 48, longitude: 2 }))),
    );
});

test('a photo that the camera finishes while the others wait for their place goes along, each with its own', async () => {
  stage('early');
  const result = await renderPublish();
  await act(async () => {
    // Not awaited yet: publish runs up to its first wait, so it has read a list with only 'early'
    // in it when 'late' is staged.
    const published = result.current.publish();
    stage('late');
    answers.get('early')?.();
    // Gives the waiting promises a turn. Publish then finds the longer list and asks for the
    // position of 'late'; before that, `answers` has no entry for it and the call below would do
    // nothing.
    await new Promise((resolve) => setTimeout(resolve));
    expect(mockLeaveFor).not.toHaveBeenCalled();
    answers.get('late')?.();
    await published;
  });
  expect(findSent()).toMatchObject(
    ['early', 'late'].map((filename) => ({ filename, coordinates: { latitude: 48 }, quality: 'standard' })),
  );
});

test('photos leave without their place when the phone is put away before it is known', async () => {
  // Has to be in place before publish, which subscribes while it runs up to its first wait.
  const listen = jest.spyOn(AppState, 'addEventListener');
  stage('wall');
  const result = await renderPublish();
  await act(async () => {
    const published = result.current.publish();
    // The second argument of the latest subscription is the listener from `whileInHand`. The
    // position itself is never answered here.
    listen.mock.lastCall?.[1]('background');
    await published;
  });
  expect(findSent()).toMatchObject([{ filename: 'wall', coordinates: undefined }]);
});
