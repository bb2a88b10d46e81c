/*
 * Checks that useKeptPhotos stops at its limit of 60 photos and doesn't go through the whole list
 * to get there.
 */
import { configureStore } from '@reduxjs/toolkit';
import { renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import type { ModularFolder } from 'shared/core/domain/record/types';
import { useKeptPhotos } from './useKeptPhotos';

const mockFetchAhead = jest.fn(async () => {});
// Jest lifts this call above the constant, so the arrow function puts off reading mockFetchAhead
// until a photo is fetched.
jest.mock('platform/images', () => ({ images: { fetchAhead: () => mockFetchAhead() } }));

test('a long list brings its first photos onto the device, and looks at no others', async () => {
  // All 3000 records share one photo whose getter counts its reads. The count also makes each
  // address different, which matters because the hook skips addresses it has already fetched.
  let readCount = 0;
  const original = {
    get downloadUrl() {
      readCount += 1;
      return `https://storage.googleapis.com/zelfor/${readCount}.jpg`;
    },
  };
  const photos = { columnType: 'attachment', value: [{ type: 'image', original }] };
  const records = Array.from({ length: 3000 }, () => ({ properties: { photos } }) as unknown as ModularFolder);
  const app = { isActive: true, network: { isInternetReachable: true } };
  const store = configureStore({ reducer: () => ({ app }) });
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  await renderHook(() => useKeptPhotos(records), { wrapper });
  await waitFor(() => expect(mockFetchAhead).toHaveBeenCalledTimes(60));
  // Reading every record's address even once would bring the count to 3000.
  expect(readCount).toBeLessThan(records.length);
});
