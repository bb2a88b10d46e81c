import { useCallback, useEffect, useRef } from 'react';
import { AppState } from 'react-native';
import { useLatest, useUpdate } from 'shared/uiKit/hooks';
import { holdPage } from 'shared/uiKit/phone/holdPage';
import type { ModularEditorProps } from '../types';

type WrittenField<Value> = {
  editor: Pick<ModularEditorProps['editor'], 'disabled' | 'sectionLockInfo'> & { setValue?: (value: Value) => void };
  /** What the record holds. */
  stored: Value;
  /** What the field says. */
  value: Value;
  /** Ends the field's own editing. Is told whether what the field says was written, or the stored value is to show. */
  endEditing: (isWritten: boolean) => void;
};

/**
 * For a field that is written when somebody leaves it. They may also leave the screen, with the cursor still in the
 * field, or put the phone into their pocket, where the system may end the app: what they have typed is written then,
 * too. It's written once: the cursor may stay in the field for days, and what colleagues have written since is newer.
 *
 * What the lock of the section catches them typing comes back with its end. If they leave before, it's handed over all
 * the same: the back end keeps the record as it was locked, and tells the conversation what was to be written.
 */
export function useWrittenField<Value>({ editor, stored, value, endEditing }: WrittenField<Value>) {
  const { disabled, sectionLockInfo, setValue } = editor;
  const isAllowed = !disabled && setValue !== undefined;
  const isWritable = isAllowed && !sectionLockInfo.isLocked;
  const latest = useLatest({ isAllowed, isWritable, stored, value, setValue, endEditing });
  /** What the field said before somebody typed, or when it was last written. Absent while nobody types. */
  const known = useRef<{ value: Value }>(undefined);
  const stopWatching = useRef<() => void>(undefined);

  const writeTyped = useCallback((): boolean => {
    const { value, setValue } = latest.current;
    if (!known.current || known.current.value === value) return false;
    known.current = { value };
    setValue?.(value);
    return true;
  }, [latest]);
  const rest = useCallback(() => {
    known.current = undefined;
    stopWatching.current?.();
    stopWatching.current = undefined;
  }, []);
  useEffect(
    () => () => {
      if (latest.current.isAllowed) writeTyped();
      rest();
    },
    [latest, writeTyped, rest],
  );

  // Not every system says that a field which may no longer be written in has lost the cursor. It must not go on keeping
  // what colleagues write out of sight.
  useUpdate(() => {
    if (!isWritable && !known.current) latest.current.endEditing(false);
  }, [isWritable]);

  return {
    isWritable,
    noteTyped: useCallback(() => {
      if (known.current) return;
      known.current = { value: latest.current.stored };
      const write = () => latest.current.isWritable && writeTyped();
      const subscription = AppState.addEventListener('change', (state) => {
        if (state !== 'active') write();
      });
      const releasePage = holdPage(write);
      stopWatching.current = () => {
        subscription.remove();
        releasePage();
      };
    }, [latest, writeTyped]),
    /** Shows what the record holds in place of what was typed. */
    giveWay: useCallback(() => {
      latest.current.endEditing(false);
      rest();
    }, [latest, rest]),
    onBlur: useCallback(() => {
      if (known.current && !latest.current.isWritable) return;
      latest.current.endEditing(writeTyped());
      rest();
    }, [latest, writeTyped, rest]),
  };
}
