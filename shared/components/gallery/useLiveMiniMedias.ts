import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import { MiniMediaActions } from 'shared/core/modules/miniMedia';

/** Follows the photos and documents of a room for as long as they show. */
export function useLiveMiniMedias(roomId: string): void {
  const dispatch = useDispatch();
  useEffect(() => {
    dispatch(MiniMediaActions.subscribeToMiniMedias({ roomId }));
    return () => {
      dispatch(MiniMediaActions.unsubscribeFromMiniMedias({ roomId }));
    };
  }, [dispatch, roomId]);
}
