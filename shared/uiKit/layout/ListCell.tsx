import type { Ref } from 'react';
import { type LayoutChangeEvent, View, type ViewProps } from 'react-native';

/** How `FlashList` says that it has no such row. */
const isUnknownRow = (error: unknown) => error instanceof Error && error.message.includes('index out of bounds');

/**
 * Around each row of a `FlashList` whose rows may become fewer. One that has just gone may still be measured, as while
 * people type a search: the list throws then, which would end the app on a phone.
 */
export function ListCell({ onLayout, ...props }: ViewProps & { ref?: Ref<View> }) {
  const measure = (event: LayoutChangeEvent) => {
    try {
      onLayout?.(event);
    } catch (error) {
      if (!isUnknownRow(error)) throw error;
    }
  };
  return <View {...props} onLayout={measure} />;
}
