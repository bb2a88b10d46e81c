import { useEffect } from 'react';
import { useDispatch } from 'react-redux';
import { DirectoryActions } from './actions';

/** Keeps the folders of the room live while the component is there. */
export function useSubscribeToDirectories(roomId: string): void {
  const dispatch = useDispatch();
  useEffect(() => {
    dispatch(DirectoryActions.subscribe({ roomId }));
    return () => void dispatch(DirectoryActions.unsubscribe({ roomId }));
  }, [dispatch, roomId]);
}
