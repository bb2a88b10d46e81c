import { put } from 'typed-redux-saga';
import { deselectMessage, setMessageSelectionProperties } from '../actions';
import type { SelectionType } from '../types';

/** Leaves nothing selected in the room, and what is selected next is for this. */
export function* resetSelection(roomId: string, selectionType: SelectionType) {
  yield* put(deselectMessage({ roomId, all: true }));
  yield* put(setMessageSelectionProperties({ roomId, selectionType, status: undefined }));
}
