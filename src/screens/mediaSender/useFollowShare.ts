import { receivedShares } from 'platform/sharing/receivedShares';
import { useStore } from 'react-redux';
import { type FileBucketSlice, selectFilesCount } from 'shared/core/modules/fileBucket';
import { generateContextId } from 'shared/core/runtime/helpers';
import { navigationService } from 'src/navigation';
import type { ConversationParams } from 'src/screens/conversation/types';
import type { MediaSenderParams } from './types';

/**
 * Where people go once they have said what becomes of something that another app shared. It may have come while they
 * were looking at the photos of an earlier share: these still wait under it, and "back" leads to them.
 */
export function useFollowShare() {
  const store = useStore<FileBucketSlice>();

  function findWaitingPhotos(): MediaSenderParams | undefined {
    const below = navigationService.getCurrentState()?.routes.slice(0, -1) ?? [];
    return below
      .filter(({ name }) => name === 'ShareMediaSender')
      .map(({ params }) => params as MediaSenderParams)
      .findLast(({ context }) => selectFilesCount(generateContextId(context))(store.getState()) > 0);
  }
  const settle = () => receivedShares.settle().catch(console.error);

  return {
    /** To the room that got it. */
    followShare(room: Pick<ConversationParams, 'roomId' | 'defaultInput'>): void {
      void settle();
      const params = findWaitingPhotos();
      // Each share has a screen of its own, but there is no need for another one to come back to it.
      const backOptions = { routeName: 'ShareMediaSender', params: { ...params, push: false } };
      if (params) navigationService.replace('Conversation', { ...room, backOptions });
      else navigationService.navigate('ConversationMessenger', room);
    },
    /** Without giving it to any room. */
    leaveShare(): void {
      void settle();
      if (findWaitingPhotos()) navigationService.goBack();
      else navigationService.navigate('Home');
    },
  };
}
