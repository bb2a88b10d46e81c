import { AudioRecordButton } from './AudioRecordButton';
import { useVoiceMessage } from './useVoiceMessage';

/** Beside the field for messages: speaks one instead. */
export const RecordButton = ({ roomId }: { roomId: string }) => (
  <AudioRecordButton longPressTimer={50} minimumRecordLength={500} {...useVoiceMessage(roomId)} />
);
