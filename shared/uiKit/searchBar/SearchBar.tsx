/*
 * Offers a search field in two forms: one that is always there, and one that a button widens out
 * of its header. In the growing form, grow and stop command the box through its handle, and the
 * box reports its animation state back. That state, not a flag of its own, decides whether the
 * button searches or cancels. The text stays with the caller in both forms.
 */
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Button } from '../button';
import { dismissNativeKeyboard } from '../hooks';
import type { AnimationState } from '../motion';
import type { FieldHandle } from '../textInput';
import { PixelSize, Radius, Spacing } from '../theme';
import { type GrowingBoxHandle, SimpleAnimatedGrowingBox } from './growingBoxes';
import { SearchField, type SearchFieldProps } from './SearchField';

/** Android loses a focus that is given while the touch is still being dealt with. */
const FOCUS_DELAY = 40;
/** What the button beside the grown field needs. */
const ROOM_FOR_BUTTON = 64;

type SearchBarProps = SearchFieldProps & {
  /** Always there. Otherwise a button widens it out of its header. */
  isStatic?: boolean;
  onStartSearch?: () => void;
  onStopSearch?: () => void;
  onAnimationStateChange?: (state: AnimationState) => void;
  searchIconId?: string;
};

/** Where people type what a list is to be searched for. */
export const SearchBar = ({ isStatic = false, ...props }: SearchBarProps) =>
  isStatic ? <StaticSearchBar {...props} /> : <GrowingSearchBar {...props} />;

/**
 * The start is reported on each focus, not just the first, so onStartSearch has to bear repeated
 * calls.
 */
function StaticSearchBar({ onStartSearch, onFocus, ...props }: SearchBarProps) {
  const field = useRef<FieldHandle>(null);
  const start = () => {
    onFocus?.();
    onStartSearch?.();
  };
  return <SearchField {...props} fieldRef={field} onFocus={start} />;
}

function GrowingSearchBar(props: SearchBarProps) {
  const { onStartSearch, onStopSearch, onAnimationStateChange, searchIconId, ...fieldProps } = props;
  const { t } = useTranslation();
  const field = useRef<FieldHandle>(null);
  const box = useRef<GrowingBoxHandle>(null);
  const [availableWidth, setAvailableWidth] = useState(0);
  const [animationState, setAnimationState] = useState<AnimationState>('exited');
  // While the box moves, new widths from the measuring View are ignored, so the width it is
  // heading for stays the same.
  const isMoving = animationState === 'entering' || animationState === 'exiting';
  // True from the start of growing until the start of shrinking, so the button changes its role as
  // soon as the movement begins.
  const isSearching = animationState === 'entering' || animationState === 'entered';

  const grow = () => {
    box.current?.animateGrow();
    onStartSearch?.();
  };
  // Growing begins at once, so that the state can be 'entering' when the focus arrives 40 ms
  // later. Otherwise onFocus would take it for a fresh start and call onStartSearch a second time.
  const start = () => {
    setTimeout(() => field.current?.focus(), FOCUS_DELAY);
    grow();
  };
  // The text is left as it is: a caller who wants it gone has to empty value in onStopSearch.
  const stop = () => {
    // Nobody could see any more what they write.
    dismissNativeKeyboard();
    box.current?.animateShrink();
    onStopSearch?.();
  };
  // The field may have the focus from the start, without its button.
  const onFocus = () => {
    // This handler replaces the caller's onFocus on the field, so it has to pass the call on
    // itself.
    fieldProps.onFocus?.();
    if (!isSearching) grow();
  };
  // The row takes the measured width, and the box gets 64 less for the button: of 300 pixels the
  // field may fill 236. The measuring View is positioned absolutely, so it spans the header
  // without taking up room in it.
  return (
    <>
      <View
        style={styles.measure}
        onLayout={({ nativeEvent }) => !isMoving && setAvailableWidth(nativeEvent.layout.width)}
      />
      <View style={[styles.row, { maxWidth: availableWidth }]}>
        <Button
          variant="TERTIARY"
          size="SMALL"
          style={{ marginRight: Spacing.S8 }}
          {...(isSearching
            ? { icon: 'chevron-left', accessibilityLabel: t('cancel'), onPress: stop }
            : { icon: 'search-md', accessibilityLabel: t('search'), onPress: start, id: searchIconId })}
        />
        <SimpleAnimatedGrowingBox
          ref={box}
          minWidth={0}
          maxWidth={availableWidth - ROOM_FOR_BUTTON}
          setAnimationState={setAnimationState}
          onAnimationStateChange={onAnimationStateChange}
        >
          <SearchField {...fieldProps} fieldRef={field} onFocus={onFocus} />
        </SimpleAnimatedGrowingBox>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  measure: { position: 'absolute', left: 0, right: 0 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    minHeight: PixelSize.S32,
    borderRadius: Radius.SMALL,
  },
});
