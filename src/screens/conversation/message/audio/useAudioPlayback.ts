import { type AudioPlayerStatus, audioPlayer } from 'platform/audioPlayer';
import { useEffect, useState } from 'react';
import { useLocalCopy, useOnceThere } from 'shared/components/fileRows';

/** Plays a file once the device has it. A press before that asks for it again, as it may have failed without network. */
export function useAudioPlayback(downloadUrl: string | undefined) {
  const copy = useLocalCopy(downloadUrl);
  const { path } = copy;
  // It doesn't play by itself once it is there: that may be minutes later, among other people.
  const { press, isAwaited } = useOnceThere(copy, () => {});
  const [progress, setProgress] = useState(0);
  const [status, setStatus] = useState<AudioPlayerStatus>('PAUSED');
  useEffect(() => {
    if (!path) return;
    return () => {
      setProgress(0);
      setStatus('PAUSED');
      audioPlayer.cleanup(path).catch((error) => console.error('Cannot let go of a recording', error));
    };
  }, [path]);
  const toggle = () => (path ? audioPlayer.toggle(path, setProgress, setStatus) : press());
  return { progress, status, toggle, isLoading: isAwaited };
}
