import { useIsFocused } from '@react-navigation/native';
import { useEffect, useRef } from 'react';
import { useSelector, useStore } from 'react-redux';
import { type FileBucketSlice, selectFileSenderBuckets } from 'shared/core/modules/fileBucket';
import { navigationService } from 'shared/core/runtime/navigationService';

/**
 * Whoever was about to send photos when the phone ended the app has them before them again, one place after the other. Who
 * comes by a link first sees what it leads to.
 */
export function useReturnToStagedFiles(): void {
  const store = useStore<FileBucketSlice>();
  const areBack = useSelector((state: FileBucketSlice) =>
    Object.values(selectFileSenderBuckets(state)).some(({ isReturn }) => isReturn),
  );
  const isFocused = useIsFocused();
  // A link may lead them away again, as they wish.
  const shownIds = useRef(new Set<string>());
  useEffect(() => {
    if (!isFocused || !areBack) return;
    const buckets = Object.entries(selectFileSenderBuckets(store.getState()));
    const [id, bucket] = buckets.find(([each, { isReturn }]) => isReturn && !shownIds.current.has(each)) ?? [];
    if (id === undefined || !bucket?.context) return;
    shownIds.current.add(id);
    navigationService.navigate('MediaSender', {
      context: bucket.context,
      backButton: 'back',
      shouldDeleteFilesOnBack: true,
      allowAdd: true,
      push: true,
    });
  }, [isFocused, areBack, store]);
}
