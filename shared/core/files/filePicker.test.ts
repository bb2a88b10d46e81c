/*
 * Drives the picker with made-up choices: `mockPicked` is what the device returns, and the
 * allocator is a stub that fails for one path. The store and the alert reducer are real, so the
 * tests see both what is handed out and what people are told.
 */
import type { PickedMedia } from 'platform/filePicker';
import type { AlertSlice } from '../modules/alert';
import { alertReducers, hideAlert } from '../modules/alert';
import { getStore, injectReducer } from '../runtime/store';
import { filePicker } from './filePicker';

/**
 * Jest moves the mocks above the imports and lets their factories use outer variables only when
 * the name starts with `mock`. It is read at each pick, so a test can simply assign a new list.
 */
let mockPicked: readonly PickedMedia[] = [];
jest.mock('platform/filePicker', () => ({
  filePicker: { pickMedias: async () => mockPicked, pickDocuments: async () => mockPicked },
}));
jest.mock('../localisation', () => ({ i18n: { t: (key: string) => key } }));
jest.mock('./fileAllocator', () => ({
  fileAllocator: {
    async permanentFromExternallyAllocatedDevicePath(path: string, _: object, extension: string) {
      // Stands for a device that is full: a pick with the path `gone` can't be kept.
      if (path === 'gone') throw new Error('No space left');
      return `kept.${extension}`;
    },
  },
}));

const photo = (name: string, width = 1600, path = 'picked'): PickedMedia => ({
  kind: 'photo',
  name,
  path,
  extension: 'jpg',
  size: 1,
  width,
  height: 1200,
});
const film = { kind: 'video', name: 'crane.MOV', path: 'picked', extension: 'mov', size: 0 } as const;
const getAlert = () => getStore<AlertSlice>().getState().alert;

beforeAll(() => {
  injectReducer('alert', alertReducers);
  jest.spyOn(console, 'error').mockImplementation();
});

// The last case shows an encoded slash: `%2F` becomes `_`, while `#`, spaces and brackets stay.
test.each([
  ['IMG_1.HEIC', 'IMG_1.jpg'],
  ['../../etc/crack.jpeg', 'crack.jpg'],
  ['C:\\site\\crack', 'crack.jpg'],
  ['Plan #3 (50%2F).png', 'Plan #3 (50_).jpg'],
])('a photo that the phone calls %s is sent as %s', async (name, filename) => {
  mockPicked = [photo(name)];
  expect(await filePicker.pickImage()).toMatchObject({ filename, path: 'kept.jpg', quality: 'standard' });
});

test('a document without extension keeps its name', async () => {
  mockPicked = [{ ...film, name: 'LICENCE', extension: '' }];
  expect(await filePicker.pickDocument()).toMatchObject({ filename: 'LICENCE' });
});

test('what is missing costs the others nothing, and people hear of it', async () => {
  // A width of 1601 is just above what still counts as standard; the default of 1600 is just
  // within it.
  mockPicked = [photo('a.jpg', 1601), { kind: 'unreadable', name: 'broken.jpg' }, film];
  expect(await filePicker.pickMedias()).toMatchObject([
    { contentType: 'image', quality: 'hd' },
    { contentType: 'video', filename: 'crane.mov' },
  ]);
  expect(getAlert()).toMatchObject({ type: 'error', message: 'broken.jpg' });

  for (const pick of [filePicker.pickImages, filePicker.pickDocuments]) {
    // Without this, the alert of the round before could satisfy the check below. The operations
    // are called without their object, which works because they are arrow functions.
    getStore().dispatch(hideAlert());
    mockPicked = [photo('a.jpg', 1600, 'gone')];
    expect(await pick()).toBeUndefined();
    expect(getAlert()).toMatchObject({ type: 'error', message: 'noSpaceLeft' });
  }
});

test('whoever chooses nothing gets nothing', async () => {
  mockPicked = [];
  expect(await filePicker.pickMedias()).toBeUndefined();
  expect(await filePicker.pickDocuments()).toBeUndefined();
});
