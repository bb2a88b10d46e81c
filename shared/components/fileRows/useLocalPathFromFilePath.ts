import { useCallback, useEffect, useState } from 'react';
import { fileAllocator } from 'shared/core/files';
import { useNetworkReturn } from 'shared/uiKit/hooks';

type LocalCopy = { source: string; path: string };

/**
 * Has a copy of the file on the device as soon as possible, also if the network comes later. `fetchAgain` is for whoever
 * can't wait.
 */
export function useLocalCopy(filePath?: string) {
  const [copy, setCopy] = useState<LocalCopy>();
  const [attempt, setAttempt] = useState(0);
  const isThere = copy?.source === filePath;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt fetches again
  useEffect(() => {
    if (!filePath || isThere) return;
    let isWanted = true;
    fileAllocator.temporaryIfNeeded(filePath).then(
      (path) => isWanted && setCopy({ source: filePath, path }),
      (error) => console.error('Cannot fetch a file', error),
    );
    return () => {
      isWanted = false;
    };
  }, [filePath, isThere, attempt]);
  const fetchAgain = useCallback(() => setAttempt((count) => count + 1), []);
  useNetworkReturn(() => !isThere && fetchAgain());
  // Never another file's, not even for a moment.
  return { path: isThere ? copy?.path : undefined, fetchAgain };
}

/** Where the device has the file, once it has it. */
export const useLocalPathFromFilePath = (filePath?: string): string | undefined => useLocalCopy(filePath).path;
