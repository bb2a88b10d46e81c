import { useEffect, useState } from 'react';
import { type LocalCopy, useLocalCopy } from 'shared/components/fileRows';

const STAYING_MS = 400;

/**
 * Where the device has the file, once it has it. It's fetched for those who stay: whoever only swipes past would wait for
 * it with the photo that they are looking for.
 */
export function useCopyOnceStaying(downloadUrl: string): LocalCopy {
  const [isStaying, setStaying] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setStaying(true), STAYING_MS);
    return () => clearTimeout(timer);
  }, []);
  return useLocalCopy(isStaying ? downloadUrl : undefined);
}
