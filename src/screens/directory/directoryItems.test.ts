/*
 * Checks searching and removing on a small tree of three folders, the first of which plays the one
 * on screen.
 */
import type { Directory } from 'shared/core/domain/directory';
import { getRemovals, searchDirectory } from './directoryItems';

/**
 * Id, message id and name are the same text, so that expectations can be read as names. The cast
 * is needed because only the fields used by the functions under test are filled in.
 */
const makeDirectory = (name: string, files: readonly string[]) =>
  ({ id: name, name, files: files.map((file) => ({ id: file, messageId: file, name: file })) }) as unknown as Directory;

/**
 * "roof.pdf" lies in all three folders, which lets the tests tell one folder's copy from
 * another's.
 */
const tree = [
  makeDirectory('Façade', ['façade.pdf', 'roof.pdf']),
  makeDirectory('Façade north', ['roof.pdf']),
  makeDirectory('Old', ['FACADE 2.pdf', 'roof.pdf']),
];

test('a search finds names whatever their case and accents, in the folder and below, each file where it lies', () => {
  const found = (filter: string) => {
    const { directories, files } = searchDirectory(tree, filter);
    return [directories.map(({ id }) => id), files.map(({ directoryId, media }) => `${directoryId}/${media.id}`)];
  };
  expect(found('FACADE')).toEqual([['Façade north'], ['Façade/façade.pdf', 'Old/FACADE 2.pdf']]);
  // With the blank that phones put behind a completed word.
  expect(found('roof ')).toEqual([[], ['Façade/roof.pdf', 'Façade north/roof.pdf', 'Old/roof.pdf']]);
});

test('selected files leave the folder on screen, and those found below it the folders there', () => {
  // "roof.pdf" is found in the first folder and therefore not looked for below, "gone.pdf" is
  // nowhere, and "Façade north", left with nothing, is dropped.
  expect(getRemovals(tree, ['roof.pdf', 'FACADE 2.pdf', 'gone.pdf'], false)).toEqual([
    { directoryId: 'Façade', messageIds: ['roof.pdf'] },
    { directoryId: 'Old', messageIds: ['FACADE 2.pdf'] },
  ]);
  const searched = getRemovals(tree, ['roof.pdf'], true);
  expect(searched.map(({ directoryId }) => directoryId)).toEqual(['Façade', 'Façade north', 'Old']);
});
