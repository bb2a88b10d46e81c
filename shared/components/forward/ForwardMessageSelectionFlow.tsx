import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { type SelectionSource, selectors } from 'shared/core/modules/message';
import { SlidePanel } from 'shared/uiKit';
import { useBooleanState } from 'shared/uiKit/hooks';
import { RoomSelection } from './roomSelection/RoomSelection';
import { SelectPreserveCaptionsPanel } from './SelectPreserveCaptionsPanel';
import { useForwardSelection } from './useForwardSelection';

type ForwardMessageSelectionFlowContentProps = {
  /** The room that the messages were chosen in. */
  roomId: string;
  /** Ends the flow. What is chosen stays so. */
  onClose: () => void;
};

/** Asks for the room, and then what becomes of the captions, if there are any. */
export function ForwardMessageSelectionFlowContent({ roomId, onClose }: ForwardMessageSelectionFlowContentProps) {
  const { t } = useTranslation();
  const containsCaption = useSelector(selectors.selectMessageSelectionContainsCaption(roomId));
  const { forwardTo, isForwarding } = useForwardSelection(roomId);
  const hiddenRoomIds = useMemo(() => [roomId], [roomId]);
  const [destRoomId, setDestRoomId] = useState<string>();
  const [isAskingForCaptions, askForCaptions, stopAsking] = useBooleanState();

  function chooseRoom(chosenId: string): void {
    setDestRoomId(chosenId);
    if (containsCaption) askForCaptions();
    else forwardTo(chosenId);
  }
  const sendButton = { text: t('send'), accessibilityLabel: t('send'), icon: 'send-03-fill' } as const;
  return (
    <>
      <RoomSelection
        headerTitle={t('sendInRoom')}
        onClose={onClose}
        withPoolSelection
        isSingleSelection
        minSelection={1}
        hiddenRoomIds={hiddenRoomIds}
        submitButtonProps={{ ...(!containsCaption && sendButton), loading: isForwarding }}
        handleSubmit={chooseRoom}
        // Who loses the room meanwhile is back at the others.
        onNothingChosen={stopAsking}
      />
      <SlidePanel name="RoomSelectionCaptions" open={isAskingForCaptions} onClose={stopAsking}>
        <SelectPreserveCaptionsPanel
          isSubmitting={isForwarding}
          onSubmit={(preserveCaptions) => destRoomId && forwardTo(destRoomId, preserveCaptions)}
          onClose={stopAsking}
        />
      </SlidePanel>
    </>
  );
}

type ForwardMessageSelectionFlowProps = ForwardMessageSelectionFlowContentProps & {
  /** Where they were chosen there. Pages that lie over one another each have a flow of their own. */
  selectionSource: SelectionSource;
};

/** Forwards the chosen messages of a room to another one, once somebody has asked for it below them. */
export function ForwardMessageSelectionFlow({ roomId, selectionSource, onClose }: ForwardMessageSelectionFlowProps) {
  const flow = { roomId, selectionSource, selectionType: 'forward' } as const;
  const isInFlow = useSelector(selectors.selectIsInSelectionFlow(flow));
  return (
    <SlidePanel name="RoomSelection" open={isInFlow} onClose={onClose}>
      <ForwardMessageSelectionFlowContent roomId={roomId} onClose={onClose} />
    </SlidePanel>
  );
}
