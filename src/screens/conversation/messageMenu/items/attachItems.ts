/*
 * Builds the menu rows that attach a message and detach it again. Both lists come from one memo
 * and share one check, so a message that can't be attached gets neither. Attaching begins a
 * selection through `useSelectFor`, whereas detaching dispatches its action at once.
 */
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { canMessageBeAttached, isMessageAttached } from 'shared/components/message';
import type { UserMessage } from 'shared/core/domain/message';
import { actions } from 'shared/core/modules/message';
import { trackOption } from './trackOption';
import type { MessageMenuItems } from './types';
import { useSelectFor } from './useSelectFor';

type AttachMenuItems = { classifyMenuItems: MessageMenuItems; unclassifyMenuItems: MessageMenuItems };

/**
 * One shared object for the refused case, so its lists keep their identity from one render to the
 * next.
 */
const nothing: AttachMenuItems = { classifyMenuItems: [], unclassifyMenuItems: [] };

/** Files the message, and takes it out of the records that hold it. */
export function useAttachMenuItems(roomId: string, message: UserMessage): AttachMenuItems {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const selectFor = useSelectFor(roomId, message);
  return useMemo(() => {
    // An empty room id is refused too, since both actions need the room.
    if (!roomId || !canMessageBeAttached(message)) return nothing;
    const classify = () => {
      trackOption(roomId, 'classify');
      selectFor('attach');
    };
    const unclassify = () => {
      trackOption(roomId, 'unclassify');
      dispatch(actions.unflagMessage({ roomId, messageId: message.id }));
    };
    // Without `as const` the icon would widen to `string` and no longer fit the icon names that a
    // row accepts.
    const unclassifyItem = { label: t('detachAllRecords'), icon: 'flag-off', onPress: unclassify } as const;
    return {
      classifyMenuItems: [{ label: t('attachTo'), icon: 'flag-03', onPress: classify }],
      unclassifyMenuItems: isMessageAttached(message) ? [unclassifyItem] : [],
    };
  }, [t, dispatch, selectFor, roomId, message]);
}
