/*
 * Works out from the room's members who has read a message, and shows it as a coloured double
 * check with a text. The hook reads members, names and the user's id from the store and passes
 * them through the functions of receiptText in a fixed order: readers first, then the receipt,
 * then the words. The component below just draws that result.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { messageStyles } from 'shared/components/message';
import type { UserMessage } from 'shared/core/domain/message';
import { MessageTypes } from 'shared/core/modules/message';
import { selectRoomMembersAndReadStatus } from 'shared/core/modules/room';
import { selectCurrentUserId, selectNameUser } from 'shared/core/modules/user';
import { Icon, Text } from 'shared/uiKit';
import { computedReceiptText, computeReceipt, findReaders } from './receiptText';

type MessageReceiptProps = { roomId: string; message: UserMessage };

/**
 * Keyed by the status, so a status without a colour fails to compile where the icon looks it up.
 */
const colors = {
  [MessageTypes.ReceiptStatus.NONE]: 'FONT_LOW_EMPHASIS',
  [MessageTypes.ReceiptStatus.SOME]: 'FONT_HIGH_EMPHASIS',
  [MessageTypes.ReceiptStatus.ALL]: 'BLUE_SAVOY',
} as const;

/** Who of the others has read a message of the user's. */
export function useMessageReceiptStatus({ roomId, message }: MessageReceiptProps) {
  const { t } = useTranslation();
  const members = useSelector(selectRoomMembersAndReadStatus(roomId));
  const nameUser = useSelector(selectNameUser);
  const userId = useSelector(selectCurrentUserId);
  return useMemo(() => {
    // Both calls need the same userId: the readers leave the user out, and the receipt compares
    // their number with the members counted the same way.
    const readers = findReaders(members, message, userId);
    const receipt = computeReceipt(members, readers, userId);
    return { receipt, receiptText: computedReceiptText(t, receipt, message, readers, nameUser) };
  }, [t, members, message, nameUser, userId]);
}

export function MessageReceiptStatus({ roomId, message }: MessageReceiptProps) {
  const { receipt, receiptText } = useMessageReceiptStatus({ roomId, message });
  return (
    <View style={messageStyles.receiptWrap} nativeID="message-receipt" testID="message-receipt">
      <Icon name="double-check" size="SMALL" color={colors[receipt]} />
      <Text style={messageStyles.receiptText}>{receiptText}</Text>
    </View>
  );
}
