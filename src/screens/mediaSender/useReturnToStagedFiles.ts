import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import {
  addFilesSenderBucket,
  type FileBucketSlice,
  selectFilesInSenderBucket,
  selectWaitingBucketId,
} from 'shared/core/modules/fileBucket';
import { navigationService } from 'shared/core/runtime/navigationService';

/**
 * Whoever was about to send photos when the phone ended the app, or when they tapped a notification, has them before them
 * again, one place after the other. Who comes by a link first sees what it leads to.
 */
export function useReturnToStagedFiles(): void {
  const store = useStore<FileBucketSlice>();
  const waitingId = useSelector(selectWaitingBucketId);
  const isFocused = useIsFocused();
  useEffect(() => {
    if (!isFocused || waitingId === undefined) return;
    const { context } = selectFilesInSenderBucket(waitingId)(store.getState());
    if (!context) return;
    const goOn = () => {
      store.dispatch(addFilesSenderBucket({ context, files: [], isReturn: true }));
      navigationService.navigate('MediaSender', {
        context,
        backButton: 'back',
        shouldDeleteFilesOnBack: true,
        allowAdd: true,
        push: true,
      });
    };
    // After a question in place of the whole app, home is drawn before it can be left.
    const timer = setTimeout(goOn, 0);
    return () => clearTimeout(timer);
  }, [isFocused, waitingId, store]);
}
