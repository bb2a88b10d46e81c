import type { NavigationState, PartialState } from '@react-navigation/native';
import type { ReceivedItem } from 'platform/sharing/contract';
import { type ExternalElement, ExternalElementHelpers } from './externalElements';

/** How it gets into a room: looked at and captioned before, sent as it is, or as words to begin a message with. */
type ShareFlow = 'media' | 'document' | 'text';

export type SharedDetails = { flow: ShareFlow; elements: readonly ExternalElement[] };

function chooseFlow(elements: readonly ExternalElement[]): ShareFlow {
  if (elements.every(({ type }) => type === 'text')) return 'text';
  return elements.every(({ type }) => type === 'image' || type === 'video') ? 'media' : 'document';
}

export const SharedDetailsHelpers = {
  /** Nothing when nothing was shared. */
  async fromRawExternalElements(items: readonly ReceivedItem[]): Promise<SharedDetails | undefined> {
    const elements = await Promise.all(items.map(ExternalElementHelpers.parse));
    return elements.length > 0 ? { flow: chooseFlow(elements), elements } : undefined;
  },

  /** The question for the room, over the list of rooms. */
  toReactNavigationInitialState: (details: SharedDetails): PartialState<NavigationState> => ({
    index: 0,
    routes: [
      {
        name: 'HomeStack',
        state: { index: 1, routes: [{ name: 'Home' }, { name: 'RoomSelection', params: details }] },
      },
    ],
  }),
};
