import { useCallback, useEffect, useRef } from 'react';
import { AppState } from 'react-native';
import { useLatest, useUpdate } from 'shared/uiKit/hooks';
import type { ModularEditorProps } from '../types';

type WrittenField = {
  editor: Pick<ModularEditorProps['editor'], 'disabled' | 'sectionLockInfo'> & { setValue?: unknown };
  /** Is told whether somebody has changed the field since it was last written. */
  write: (hasTyped: boolean) => void;
  /** Ends the field's own editing. */
  endEditing: () => void;
};

/**
 * For a field that is written when somebody leaves it. They may also leave the screen, with the cursor still in the
 * field, or put the phone into their pocket, where the system may end the app: what they have typed is written then,
 * too. What the lock of the section catches them typing comes back with its end.
 */
export function useWrittenField({ editor, write, endEditing }: WrittenField) {
  const { disabled, sectionLockInfo, setValue } = editor;
  const isWritable = !disabled && !sectionLockInfo.isLocked && setValue !== undefined;
  const latest = useLatest({ isWritable, write, endEditing });
  const stopWatching = useRef<() => void>(undefined);

  const writeTyped = useCallback(() => {
    if (stopWatching.current && latest.current.isWritable) latest.current.write(true);
  }, [latest]);
  const rest = useCallback(() => {
    stopWatching.current?.();
    stopWatching.current = undefined;
  }, []);
  useEffect(
    () => () => {
      writeTyped();
      rest();
    },
    [writeTyped, rest],
  );

  // Not every system says that a field which may no longer be written in has lost the cursor. It must not go on keeping
  // what colleagues write out of sight.
  useUpdate(() => {
    if (!isWritable && !stopWatching.current) latest.current.endEditing();
  }, [isWritable]);

  return {
    isWritable,
    noteTyped: useCallback(() => {
      if (stopWatching.current) return;
      const subscription = AppState.addEventListener('change', (state) => state !== 'active' && writeTyped());
      stopWatching.current = () => subscription.remove();
    }, [writeTyped]),
    onBlur: useCallback(() => {
      const hasTyped = stopWatching.current !== undefined;
      if (hasTyped && !latest.current.isWritable) return;
      latest.current.endEditing();
      if (latest.current.isWritable) latest.current.write(hasTyped);
      rest();
    }, [latest, rest]),
  };
}
