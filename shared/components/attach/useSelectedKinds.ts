import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { type SelectionSource, selectors } from 'shared/core/modules/message';
import { type AttachmentKind, getAllMessagesAttachmentTypes } from './compatibility';

/** The phone has never seen the messages of most files in a gallery, and needs not. */
const kindsOfGalleries: Partial<Record<SelectionSource, readonly AttachmentKind[]>> = {
  photoGallery: ['image'],
  documentGallery: ['document'],
};

/** What kinds of messages are selected in the room, as far as it's known. */
export function useSelectedKinds(roomId: string): readonly AttachmentKind[] {
  const source = useSelector(selectors.selectMessageSelectionSource(roomId));
  const messages = useSelector(selectors.selectMessageSelectionAsMessageList(roomId));
  return useMemo(
    () => (source && kindsOfGalleries[source]) ?? getAllMessagesAttachmentTypes(messages),
    [source, messages],
  );
}
