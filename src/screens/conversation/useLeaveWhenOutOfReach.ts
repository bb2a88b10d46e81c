/*
 * Leads the user from a room's screen to Home, with a notice, once the store reports that room as
 * out of reach.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { showInfo } from 'shared/core/modules/alert';
import { selectIsRoomOutOfReach } from 'shared/core/modules/room';
import { navigationService } from 'src/navigation';

/** Links and notifications outlive their conversations. Whoever follows one is told so, and led away. */
export function useLeaveWhenOutOfReach(roomId: string): void {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const isOutOfReach = useSelector(selectIsRoomOutOfReach(roomId));
  const isFocused = useIsFocused();
  useEffect(() => {
    // Focus is a dependency too: a room lost while another screen lies on top is announced when
    // this one gets the focus back.
    if (!isOutOfReach || !isFocused) return;
    dispatch(showInfo({ title: t('conversationNotAccessible') }));
    navigationService.navigate('Home');
  }, [dispatch, isFocused, isOutOfReach, t]);
}
