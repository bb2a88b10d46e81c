import { type Ref, useContext, useState } from 'react';
import type { ViewStyle } from 'react-native';
import { type NativeScrollEvent, type NativeSyntheticEvent, ScrollView, type ScrollViewProps } from 'react-native';
import { dismissKeyboardOnDrag } from '../../phone/dragDismissal';
import { BottomSheetContext } from './BottomSheetContext';

/** A browser asks beforehand which touches are its own: at the top, one that goes down is the sheet's. */
const browserTouches = {
  atTop: { touchAction: 'pan-down', overscrollBehavior: 'contain' } as ViewStyle,
  scrolled: { touchAction: 'pan-y', overscrollBehavior: 'contain' } as ViewStyle,
};

/** A scroll view that shares its touches with the sheet around it. Lists take it as their scroll component. */
export function SheetScrollView({ style, ...props }: ScrollViewProps & { ref?: Ref<ScrollView> }) {
  const { isScrollTouched, isScrolled } = useContext(BottomSheetContext);
  const [isAtTop, setAtTop] = useState(true);
  const onScroll = (event: NativeSyntheticEvent<NativeScrollEvent>) => {
    const isNowAtTop = event.nativeEvent.contentOffset.y <= 0;
    isScrolled.set(!isNowAtTop);
    setAtTop(isNowAtTop);
    props.onScroll?.(event);
  };
  return (
    <ScrollView
      bounces={false}
      overScrollMode="never"
      scrollEventThrottle={16}
      {...props}
      {...(props.keyboardDismissMode === 'on-drag' && dismissKeyboardOnDrag)}
      style={[style, isAtTop ? browserTouches.atTop : browserTouches.scrolled]}
      onScroll={onScroll}
      onTouchStart={(event) => {
        isScrollTouched.set(true);
        isScrolled.set(!isAtTop);
        props.onTouchStart?.(event);
      }}
      onTouchEnd={(event) => {
        isScrollTouched.set(false);
        props.onTouchEnd?.(event);
      }}
      onTouchCancel={(event) => {
        isScrollTouched.set(false);
        props.onTouchCancel?.(event);
      }}
    />
  );
}
