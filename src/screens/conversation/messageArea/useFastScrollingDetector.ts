import { useRef } from 'react';
import { Dimensions } from 'react-native';

type FastScrollingOptions = {
  numberOfActivitationRequired?: number;
  resetAfterMs?: number;
  onFastScrollDetected: () => void;
};

/** Far from the newest message, in heights of the screen. */
const FAR = 3;

/** Notices somebody who scrolls on and on through the history: one drag closely after the other, far from its end. */
export function useFastScrollingDetector({
  numberOfActivitationRequired = 1,
  resetAfterMs = 500,
  onFastScrollDetected,
}: FastScrollingOptions) {
  const series = useRef({ count: 0, lastAt: Date.now() });
  return {
    /** Takes the distance from the newest message. */
    handleFastScrollingDetectorScrollEnd(distance: number) {
      const { count, lastAt } = series.current;
      const now = Date.now();
      const isFar = distance >= FAR * Dimensions.get('window').height;
      const isInSeries = isFar && now - lastAt <= resetAfterMs;
      series.current = { count: isInSeries ? count + 1 : 0, lastAt: now };
      if (isInSeries && count + 1 >= numberOfActivitationRequired) onFastScrollDetected();
    },
  };
}
