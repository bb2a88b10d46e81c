import { useEffect } from 'react';
import { useLatest } from 'shared/uiKit/hooks';
import { useRawNavigation } from 'src/navigation';

/**
 * Whoever leaves lets go of what they had selected, also when a notification takes them elsewhere: it would keep them
 * from changing the pages of the conversation, and nothing there would say why.
 */
export function useClearSelectionOnLeaving(isSelecting: boolean, clearSelection: () => void): void {
  const navigation = useRawNavigation();
  const latest = useLatest({ isSelecting, clearSelection });
  useEffect(() => {
    const leave = () => {
      if (latest.current.isSelecting) latest.current.clearSelection();
    };
    const unsubscribe = navigation.addListener('blur', leave);
    return () => {
      unsubscribe();
      // A screen that is gone at once doesn't hear that it lost the focus.
      leave();
    };
  }, [navigation, latest]);
}
