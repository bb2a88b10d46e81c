import { type ReactNode, useEffect, useRef } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { dragging, useDraggingState } from './dragging';

const DEFAULT_SCROLL_THRESHOLD = 200;
/** In pixels a frame, right at the edge. */
const FASTEST = 12;

/** How far to scroll in this frame: the nearer the finger is to an edge, the further. */
function getStep(y: number, height: number, threshold: number): number {
  const reach = Math.min(threshold, height / 2);
  const beyond = Math.max(0, y - (height - reach)) - Math.max(0, reach - y);
  return Math.max(-1, Math.min(1, beyond / reach)) * FASTEST;
}

type ScrollingContainerProps = {
  children?: ReactNode;
  id?: string;
  /** In pixels: how near to an edge a held row makes the container scroll. */
  customScrollThreshold?: number;
  style?: StyleProp<ViewStyle>;
};

/** Scrolls by itself while a row is held near its top or bottom. */
export function ScrollingContainer({
  children,
  id,
  customScrollThreshold = DEFAULT_SCROLL_THRESHOLD,
  style,
}: ScrollingContainerProps) {
  const frame = useRef<View>(null);
  const scrollView = useRef<ScrollView>(null);
  const offset = useRef(0);
  const isDragging = useDraggingState();
  useEffect(() => {
    if (!isDragging) return;
    let request = requestAnimationFrame(function scroll() {
      request = requestAnimationFrame(scroll);
      const box = frame.current?.getBoundingClientRect();
      const finger = dragging.getFinger();
      if (!box || finger.x < box.left || finger.x > box.right) return;
      const step = getStep(finger.y - box.top, box.height, customScrollThreshold);
      if (step === 0) return;
      scrollView.current?.scrollTo({ y: offset.current + step, animated: false });
      // The finger rests, but other rows come under it.
      dragging.moveTo(finger);
    });
    return () => cancelAnimationFrame(request);
  }, [isDragging, customScrollThreshold]);
  return (
    <View ref={frame} style={[styles.frame, style]}>
      <ScrollView
        ref={scrollView}
        nativeID={id}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => {
          offset.current = nativeEvent.contentOffset.y;
        }}
      >
        {children}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({ frame: { flexShrink: 1 } });
