import { type AudioPlayerStatus, audioPlayer } from 'platform/audioPlayer';
import { useEffect, useState } from 'react';
import { useLocalCopy } from 'shared/components/fileRows';

/** Plays a file once the device has it. A press before that asks for it again, as it may have failed without network. */
export function useAudioPlayback(downloadUrl: string | undefined) {
  const { path, fetchAgain } = useLocalCopy(downloadUrl);
  const [progress, setProgress] = useState(0);
  const [status, setStatus] = useState<AudioPlayerStatus>('PAUSED');
  const [isAwaited, setAwaited] = useState(false);
  useEffect(() => {
    if (!path) return;
    return () => {
      setProgress(0);
      setStatus('PAUSED');
      audioPlayer.cleanup(path).catch((error) => console.error('Cannot let go of a recording', error));
    };
  }, [path]);
  const toggle = () => {
    if (path) return audioPlayer.toggle(path, setProgress, setStatus);
    setAwaited(true);
    fetchAgain();
  };
  // It doesn't play by itself once it is there: that may be minutes later, among other people.
  return { progress, status, toggle, isLoading: isAwaited && !path };
}
