/*
 * Replaces the usual header while messages are selected. Closing it deselects all messages of the
 * room, which brings the count to zero and so makes ConversationHeader show the default header
 * again.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch, useSelector } from 'react-redux';
import { actions, selectors } from 'shared/core/modules/message';
import { DefaultLayoutHeader, HeaderIconButton, Text } from 'shared/uiKit';

/** Counts the messages that are chosen, and lets go of them. */
export function SelectionConversationHeader({ roomId }: { roomId: string }) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  // Has to ask for the same 'conversation' selection as ConversationHeader, or the number could
  // disagree with the header shown.
  const count = useSelector(selectors.selectMessageSelectionCount(roomId, 'conversation'));
  return (
    <DefaultLayoutHeader
      noDivider
      headerLeft={
        <HeaderIconButton
          icon="x-close"
          accessibilityLabel={t('unselectAll')}
          onPress={() => dispatch(actions.deselectMessage({ roomId, all: true }))}
        />
      }
      header={
        <Text weight="medium" size="TITLE" style={{ letterSpacing: -0.09 }}>
          {t('messageSelected', { count })}
        </Text>
      }
    />
  );
}
