/*
 * Shows the place selection in a sliding panel and turns the submitted place into a message for
 * the room, with a fresh optimisticId. Whether the panel is open is the parent's state: send
 * doesn't change it, and closing is reported through onClose.
 */
import { useTranslation } from 'react-i18next';
import { useDispatch } from 'react-redux';
import { PlaceSelection } from 'shared/components/place';
import type { Geolocation } from 'shared/core/domain/geolocation';
import { sendGeolocationMessage } from 'shared/core/modules/sending';
import { uuid } from 'shared/core/runtime/device';
import { SlidePanel } from 'shared/uiKit';
import { useAnswering } from './useAnswering';

type PlacePanelProps = { roomId: string; open: boolean; onClose: () => void };

/** Sends where somebody stands, or any other place. */
export function PlacePanel({ roomId, open, onClose }: PlacePanelProps) {
  const { t } = useTranslation();
  const dispatch = useDispatch();
  const { getAnswerTo, endAnswer } = useAnswering(roomId);
  function send(geolocation?: Geolocation): void {
    // A submit without a place sends nothing and leaves the answered message as it was.
    if (!geolocation) return;
    // The answered message has to be read before endAnswer, which unsets it in the store.
    dispatch(sendGeolocationMessage({ roomId, geolocation, optimisticId: uuid(), answerTo: getAnswerTo() }));
    endAnswer();
  }
  return (
    <SlidePanel name="ConversationPlaceSelection" direction="up" open={open} onClose={onClose}>
      <PlaceSelection
        context={{ roomId, source: 'conversation' }}
        title={t('sendLocationPanel.title')}
        sendButtonLabel={t('sendLocationPanel.button')}
        centerOnCurrentLocation
        isEditable
        onSubmit={send}
        onClose={onClose}
      />
    </SlidePanel>
  );
}
