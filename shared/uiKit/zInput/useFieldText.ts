import { useState } from 'react';
import { useLatest, useUpdate } from '../hooks';

type FieldText = {
  /** Makes the field controlled. */
  value?: string;
  /** What an uncontrolled field shows while nobody writes in it. */
  defaultValue?: string;
  isFocused: boolean;
  onChangeText?: (text: string) => void;
};

/** The text that a field shows, and the handlers that keep it up to date. */
export function useFieldText({ value, defaultValue = '', isFocused, onChangeText }: FieldText) {
  const [ownText, setOwnText] = useState(value ?? defaultValue);
  const latest = useLatest({ defaultValue, ownText, onChangeText });

  // What is being written wins over a text that arrives meanwhile, and its owner has to know.
  useUpdate(() => {
    if (value === undefined && isFocused && ownText !== defaultValue) onChangeText?.(ownText);
  }, [defaultValue]);

  return {
    text: value ?? (isFocused ? ownText : defaultValue),
    /** Writing goes on from the text that stands there, or its owner would be told of an empty one. */
    startWriting: () => setOwnText(latest.current.defaultValue),
    changeText(text: string) {
      setOwnText(text);
      latest.current.onChangeText?.(text);
    },
  };
}
