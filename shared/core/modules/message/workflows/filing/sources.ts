import { select } from 'typed-redux-saga';
import { selectMessageSelectionSource } from '../../selectors';
import type { SelectionSource } from '../../types';

const names: Partial<Record<SelectionSource, string>> = {
  photoGallery: 'photo gallery',
  documentGallery: 'document gallery',
  conversation: 'message classification',
};

/** What statistics call the screen on which the room's messages were selected. */
export function* nameSelectionSource(roomId: string) {
  const source = yield* select(selectMessageSelectionSource(roomId));
  return (source && names[source]) ?? 'unknown';
}
