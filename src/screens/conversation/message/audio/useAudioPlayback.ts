import { type AudioPlayerStatus, audioPlayer } from 'platform/audioPlayer';
import { useEffect, useState } from 'react';
import { useLocalCopy, useOnceThere } from 'shared/components/fileRows';
import type { MessageBodyProps } from '../types';
import { useHearMessage } from './HeardMessage';

/** Plays a file once the device has it. A press before that asks for it again, as it may have failed without network. */
export function useAudioPlayback({ id, attachment }: MessageBodyProps<'audio'>['message']) {
  const copy = useLocalCopy(attachment?.original.downloadUrl);
  const { path } = copy;
  // It doesn't play by itself once it is there: that may be minutes later, among other people.
  const { press, isAwaited } = useOnceThere(copy, () => {});
  const hear = useHearMessage();
  const [progress, setProgress] = useState(0);
  const [status, setStatus] = useState<AudioPlayerStatus>('PAUSED');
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
    hear(id);
    audioPlayer.toggle(path, setProgress, setStatus);
  };
  return { progress, status, toggle, isLoading: isAwaited };
}
