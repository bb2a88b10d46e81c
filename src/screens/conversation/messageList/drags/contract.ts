import type { NativeScrollEvent, NativeSyntheticEvent, ScrollViewProps } from 'react-native';

export type DragListeners = {
  onBeginDrag(): void;
  /** The finger has left the list, which may still move on. */
  onEndDrag(): void;
};

type DragProps = Pick<
  ScrollViewProps,
  'onScrollBeginDrag' | 'onScrollEndDrag' | 'onTouchMove' | 'onTouchEnd' | 'onTouchCancel'
>;

/** Gives the properties by which a scroll view tells of the hand that moves it. */
export type ListenToDrags = (listeners: DragListeners) => DragProps;

export type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;
