import { type AudioPlayerStatus, audioPlayer } from 'platform/audioPlayer';
import { useEffect, useRef, useState } from 'react';
import { useLocalCopy, useOnceThere } from 'shared/components/fileRows';
import { utils } from 'shared/core/modules/message';
import type { MessageBodyProps } from '../types';
import { useHearMessage } from './HeardMessage';

/** Plays a file once the device has it. A press before that asks for it again, as it may have failed without network. */
export function useAudioPlayback(message: MessageBodyProps<'audio'>['message']) {
  const key = utils.getKeyFromMessage(message);
  const downloadUrl = message.attachment?.original.downloadUrl;
  const [progress, setProgress] = useState(0);
  const [status, setStatus] = useState<AudioPlayerStatus>('PAUSED');
  // What somebody has just spoken may leave while they listen to it, and has another address from then on.
  const heard = useRef({ key, downloadUrl });
  if (status === 'PAUSED' || heard.current.key !== key) heard.current = { key, downloadUrl };
  const copy = useLocalCopy(heard.current.downloadUrl);
  const { path } = copy;
  // It doesn't play by itself once it is there: that may be minutes later, among other people.
  const { press, isAwaited } = useOnceThere(copy, () => {});
  const hear = useHearMessage();
  useEffect(() => {
    if (!path) return;
    // The row may come back while its message plays.
    audioPlayer.follow(path, setProgress, setStatus);
    return () => {
      setProgress(0);
      setStatus('PAUSED');
      audioPlayer.cleanup(path).catch((error) => console.error('Cannot let go of a recording', error));
    };
  }, [path]);
  const toggle = () => {
    if (!path) return press();
    hear(key);
    audioPlayer.toggle(path, setProgress, setStatus);
  };
  return { progress, status, toggle, isLoading: isAwaited };
}
