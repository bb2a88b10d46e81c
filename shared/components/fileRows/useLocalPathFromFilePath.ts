import { useCallback, useEffect, useState } from 'react';
import { fileAllocator } from 'shared/core/files';
import { useNetworkReturn } from 'shared/uiKit/hooks';

export type LocalCopy = {
  /** Once the device has it. */
  path: string | undefined;
  /** Nothing is on its way until there is a network again, or somebody asks for it. */
  hasFailed: boolean;
  /** For whoever can't wait. */
  fetchAgain: () => void;
};

/** Has a copy of the file on the device as soon as possible, also if the network comes later. */
export function useLocalCopy(filePath?: string): LocalCopy {
  const [copy, setCopy] = useState<{ source: string; path: string }>();
  const [attempt, setAttempt] = useState(0);
  const [failedAttempt, setFailedAttempt] = useState<number>();
  const isThere = copy?.source === filePath;
  useEffect(() => {
    if (!filePath || isThere) return;
    let isWanted = true;
    fileAllocator.temporaryIfNeeded(filePath).then(
      (path) => isWanted && setCopy({ source: filePath, path }),
      (error) => {
        console.error('Cannot fetch a file', error);
        if (isWanted) setFailedAttempt(attempt);
      },
    );
    return () => {
      isWanted = false;
    };
  }, [filePath, isThere, attempt]);
  const fetchAgain = useCallback(() => setAttempt((count) => count + 1), []);
  useNetworkReturn(() => !isThere && fetchAgain());
  // Never another file's, not even for a moment.
  return { path: isThere ? copy?.path : undefined, hasFailed: !isThere && failedAttempt === attempt, fetchAgain };
}

/** Where the device has the file, once it has it. */
export const useLocalPathFromFilePath = (filePath?: string): string | undefined => useLocalCopy(filePath).path;
