import { useCallback, useEffect, useState } from 'react';
import { fileAllocator } from 'shared/core/files';

type LocalCopy = { source: string; path: string };

/** Has a copy of the file on the device as soon as possible. `fetchAgain` is for when that failed, as without network. */
export function useLocalCopy(filePath?: string) {
  const [copy, setCopy] = useState<LocalCopy>();
  const [attempt, setAttempt] = useState(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt fetches again
  useEffect(() => {
    if (!filePath) return;
    let isWanted = true;
    fileAllocator.temporaryIfNeeded(filePath).then(
      (path) => isWanted && setCopy({ source: filePath, path }),
      (error) => console.error('Cannot fetch a file', error),
    );
    return () => {
      isWanted = false;
    };
  }, [filePath, attempt]);
  const fetchAgain = useCallback(() => setAttempt((count) => count + 1), []);
  // Never another file's, not even for a moment.
  return { path: filePath && copy?.source === filePath ? copy.path : undefined, fetchAgain };
}

/** Where the device has the file, once it has it. */
export const useLocalPathFromFilePath = (filePath?: string): string | undefined => useLocalCopy(filePath).path;
