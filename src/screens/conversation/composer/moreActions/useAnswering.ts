import { useMemo } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { actions, selectors } from 'shared/core/modules/message';
import { useLatest } from 'shared/uiKit/hooks';

/** Whatever is sent answers the message that is being answered, which isn't any more as soon as it is on its way. */
export function useAnswering(roomId: string) {
  const dispatch = useDispatch();
  const answeredMessage = useLatest(useSelector(selectors.selectReplyingSourceMessage(roomId)));
  return useMemo(
    () => ({
      getAnswerTo: () => answeredMessage.current?.id,
      endAnswer: () => dispatch(actions.unsetReplyingSourceMessage(roomId)),
    }),
    [dispatch, roomId, answeredMessage],
  );
}
