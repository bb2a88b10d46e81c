import { createContext } from 'react';
import { makeMutable, type SharedValue } from 'react-native-reanimated';

type BottomSheet = {
  /** Of the area that the sheet may use. */
  readonly availableHeight: SharedValue<number>;
  /** Whether the touch that goes on began on something that still has a way to scroll back up. */
  readonly isScrollTouched: SharedValue<boolean>;
  readonly isScrolled: SharedValue<boolean>;
};

export const BottomSheetContext = createContext<BottomSheet>({
  availableHeight: makeMutable(0),
  isScrollTouched: makeMutable(false),
  isScrolled: makeMutable(false),
});
