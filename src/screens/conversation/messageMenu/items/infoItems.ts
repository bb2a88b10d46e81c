/*
 * Adds the information row to persisted messages that the user wrote. `useInfoMenuItems` leaves it
 * to its caller what opens, and `useNativeInfoMenuItems` fills that in with the receipt screen.
 */
import { useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { UserMessage } from 'shared/core/domain/message';
import { MessageHelper } from 'shared/core/modules/message';
import { type NavigationService, navigationService } from 'src/navigation';
import { trackOption } from './trackOption';
import type { MessageMenuItems } from './types';

/**
 * The navigation service is handed in and needs no more than `navigate`, so callers can pass any
 * object that has it.
 */
type ReceiptList = { messageId: string; roomId: string; navigationService: Pick<NavigationService, 'navigate'> };

export const navigateToReceiptList = ({ messageId, roomId, navigationService }: ReceiptList): void =>
  navigationService.navigate('ReceiptAcknowledgement', { roomId, messageId });

/** Who has read a message is told to whoever wrote it. */
export function useInfoMenuItems(roomId: string, message: UserMessage, onPress: () => void): MessageMenuItems {
  const { t } = useTranslation();
  return useMemo(() => {
    // `isReply` marks what others wrote, so they don't get the row.
    if (!MessageHelper.isPersisted(message) || message.isReply) return [];
    const open = () => {
      trackOption(roomId, 'information');
      onPress();
    };
    return [{ label: t('infos'), icon: 'info-circle', onPress: open }];
  }, [t, roomId, message, onPress]);
}

export function useNativeInfoMenuItems(roomId: string, message: UserMessage): MessageMenuItems {
  const { id: messageId } = message;
  // `useInfoMenuItems` has this function among its memo dependencies. A new one on each render
  // would rebuild the row each time.
  const open = useCallback(() => navigateToReceiptList({ messageId, roomId, navigationService }), [messageId, roomId]);
  return useInfoMenuItems(roomId, message, open);
}
