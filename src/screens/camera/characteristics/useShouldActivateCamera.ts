import { useIsFocused } from '@react-navigation/native';
import { useSelector } from 'react-redux';
import { selectIsActive } from 'shared/core/modules/app';

/** Whether the app is in front of all others. */
export const useListenAppFocused = (): boolean => useSelector(selectIsActive);

/** Behind another screen or app the camera rests. */
export function useShouldActivateCamera(): boolean {
  const isScreenFocused = useIsFocused();
  const isAppFocused = useListenAppFocused();
  return isScreenFocused && isAppFocused;
}
