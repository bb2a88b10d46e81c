import { configureStore } from '@reduxjs/toolkit';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';
import { MentionAwareText } from 'shared/core/domain/inputPartition';
import { type ModernFile, ModernFileHelper } from 'shared/core/files';
import { addFilesSenderBucket, fileBucketReducers } from 'shared/core/modules/fileBucket';
import { uploadFilesRequest } from 'shared/core/modules/room';
import { geolocationService } from 'shared/core/positionWatcher';
import { usePublish } from './usePublish';

const mockNavigate = jest.fn();
jest.mock('src/navigation', () => ({
  useIsInFront: () => () => true,
  useNavigationService: () => ({ navigate: mockNavigate }),
}));
jest.mock('platform/storage', () => ({ storage: { getItem: async () => null, setItem: async () => {} } }));

const capture = (name: string): ModernFile => ({
  ...ModernFileHelper.image(name, `file:///${name}`, { quality: 'hd' }),
  coordinatesRequestId: name,
});

test('a photo that the camera finishes while the others wait for their place goes along, each with its own', async () => {
  const answers = new Map<string, () => void>();
  jest
    .spyOn(geolocationService, 'resolveWatchedPositionRequestId')
    .mockImplementation(
      (id) => new Promise((resolve) => answers.set(id, () => resolve({ latitude: 48, longitude: 2 }))),
    );
  const store = configureStore({ reducer: { fileBucket: fileBucketReducers } });
  const dispatch = jest.spyOn(store, 'dispatch');
  const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>;
  const add = (name: string) => store.dispatch(addFilesSenderBucket({ id: 'site', files: [capture(name)] }));
  const caption = MentionAwareText.fromInputPartition(
    () => {},
    [],
    () => '',
  );
  add('early');
  const { result } = await renderHook(() => usePublish({ type: 'room', roomId: 'site' }, caption, 'standard'), {
    wrapper,
  });
  await act(async () => {
    const published = result.current.publish();
    add('late');
    answers.get('early')?.();
    await new Promise((resolve) => setTimeout(resolve));
    expect(mockNavigate).not.toHaveBeenCalled();
    answers.get('late')?.();
    await published;
  });
  const request = dispatch.mock.calls.map(([action]) => action).find(uploadFilesRequest.match);
  expect(request?.payload.files).toMatchObject(
    ['early', 'late'].map((filename) => ({ filename, coordinates: { latitude: 48 }, quality: 'standard' })),
  );
});
