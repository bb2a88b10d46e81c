/*
 * Takes one provider through adding, measuring and removing under a single key. Each step builds
 * on the elements that the earlier ones left, so their order matters.
 */
import { renderHook } from '@testing-library/react-native';
import { useContext } from 'react';
import type { View } from 'react-native';
import { PagePositionContext, PagePositionProvider } from '.';

/**
 * Only pageX differs between the fakes, which tells whose box was measured. The arguments follow
 * measureInWindow: x, y, width, height.
 */
const at = (pageX: number) => ({
  current: { measureInWindow: (report: (...box: number[]) => void) => report(pageX, 5, 10, 20) } as unknown as View,
});

test('an element is found where it is, under its key, for as long as it is there', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const { result } = await renderHook(() => useContext(PagePositionContext), { wrapper: PagePositionProvider });
  const { addElement, removeElement, measureElement } = result.current;
  expect(await measureElement('Camera')).toBeUndefined();
  const first = at(1);
  addElement('Camera', first);
  expect(await measureElement('Camera')).toEqual({ width: 10, height: 20, pageX: 1, pageY: 5 });
  expect(warn).not.toHaveBeenCalled();

  addElement('Camera', at(2));
  expect(warn).toHaveBeenCalledWith('Element with key', 'Camera', 'already exists in PagePositionContext');
  expect(await measureElement('Camera')).toMatchObject({ pageX: 2 });
  // Taking away the older element must leave the newer one answering.
  removeElement('Camera', first);
  expect(await measureElement('Camera')).toMatchObject({ pageX: 2 });

  // Another screen of the same kind comes and goes.
  const covering = at(3);
  addElement('Camera', covering);
  expect(await measureElement('Camera')).toMatchObject({ pageX: 3 });
  removeElement('Camera', covering);
  expect(await measureElement('Camera')).toMatchObject({ pageX: 2 });
  // Without an element, whatever is registered under the key goes.
  removeElement('Camera');
  expect(await measureElement('Camera')).toBeUndefined();
  // A ref whose view isn't mounted has to resolve to undefined, not leave the caller waiting.
  addElement('Camera', { current: null });
  expect(await measureElement('Camera')).toBeUndefined();
});
