import { useDeviceOrientation } from 'shared/components/deviceOrientation';
import { useSafeAreaInsets } from 'shared/uiKit/hooks';

/** Keeps the content of an inverted list, whose top is at the bottom of the screen, clear of the phone's edges. */
export function useOrientedSafePadding() {
  const orientation = useDeviceOrientation() ?? 'PORTRAIT';
  const { top, bottom, left, right } = useSafeAreaInsets();
  const further = {
    PORTRAIT: {},
    'PORTRAIT-UPSIDEDOWN': { paddingBottom: top },
    'LANDSCAPE-LEFT': { paddingLeft: left },
    'LANDSCAPE-RIGHT': { paddingRight: right },
  };
  return { paddingTop: bottom, ...further[orientation] };
}
