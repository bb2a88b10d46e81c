/*
 * Checks when photos reach the phone's library: the permission has to allow it, and automatic
 * saving also needs the setting to be on. The library and the permission request are replaced, and
 * start out succeeding in every test.
 */
import { sharing } from 'platform/sharing';
import { globalPermissionRequester } from '../runtime/globalPermissionRequester';
import type { PermissionStatus } from '../runtime/permissions';
import { fileSaver, galleryAutoSave, galleryHandler } from '.';

jest.mock('platform/sharing', () => ({ sharing: { saveToPhotoLibrary: jest.fn() } }));
const save = jest.mocked(sharing.saveToPhotoLibrary);
const request = jest.spyOn(globalPermissionRequester, 'request');
beforeEach(() => {
  localStorage.clear();
  save.mockReset().mockResolvedValue();
  request.mockReset().mockResolvedValue('granted');
});

const photo = 'file:///photo.jpg';

// Limited access is enough for saving; no status at all counts as a refusal, and then the library
// isn't called.
test.each<[PermissionStatus | undefined, boolean]>([
  ['granted', true],
  ['limited', true],
  ['denied', false],
  [undefined, false],
])('with the permission %s, a photo is saved: %s', async (status, isSaved) => {
  request.mockResolvedValue(status);
  expect(await galleryHandler.saveToGallery(photo)).toBe(isSaved);
  expect(request).toHaveBeenCalledWith('photo_library', 'save-media-to-gallery');
  expect(save.mock.calls).toEqual(isSaved ? [[photo, 'Zelfor']] : []);
});

test('photos are only kept by themselves once a person has asked for it', async () => {
  await galleryHandler.autoSaveToGallery(photo);
  await galleryAutoSave.setEnabled(true);
  await galleryHandler.autoSaveToGallery(photo);
  await galleryAutoSave.setEnabled(false);
  await galleryHandler.autoSaveToGallery(photo);
  // Of three automatic saves only the middle one gets through. The others stop at the setting, so
  // nobody is asked for a permission either.
  expect([request, save].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

test('a failure is told, not thrown', async () => {
  const report = jest.spyOn(console, 'error').mockImplementation();
  save.mockRejectedValue(new Error('No space'));
  expect(await galleryHandler.saveToGallery(photo)).toBe(false);
  // This needs no expectation, since a rejection would fail the test by itself.
  await fileSaver.downloadImage(photo, 'photo.jpg');
  report.mockRestore();
});
