/*
 * Offers small buttons for the bars, one of them with a dot for what is pending, and a wrapper
 * that reports presses to analytics. The wrapper works for any component with an onPress, and is
 * applied here to the icon button.
 */
import { type ComponentType, type ReactNode, type Ref, useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { trackEvent } from 'shared/core/runtime/analytics';
import { Button, type ButtonProps } from '../button';
import { useLatest } from '../hooks';
import { Color, Radius, Spacing } from '../theme';

/** The buttons of one side of a bar. */
export const HeaderSide = ({ children }: { children?: ReactNode }) => <View style={styles.side}>{children}</View>;

type HeaderIconButtonProps = ButtonProps & { reference?: Ref<View> };

/**
 * The caller's props come after the defaults, so variant and size can be overridden.
 */
export const HeaderIconButton = ({ reference, ...props }: HeaderIconButtonProps) => (
  <Button ref={reference} variant="TERTIARY" size="SMALL" {...props} />
);

type HeaderIconButtonWithDotProps = HeaderIconButtonProps & { hasPendingNotif?: boolean };

/**
 * The dot lies over the button's corner but takes no touches, so a press there still reaches the
 * button.
 */
export const HeaderIconButtonWithDot = ({ hasPendingNotif = false, ...props }: HeaderIconButtonWithDotProps) => (
  <View>
    <HeaderIconButton {...props} />
    {hasPendingNotif && (
      <View style={styles.dotEdge}>
        <View style={styles.dot} />
      </View>
    )}
  </View>
);

type TrackingEvent = Parameters<typeof trackEvent>[0];
/**
 * With never as parameters, handlers fit whatever arguments they expect.
 */
type WithPress = { onPress?: (...event: never[]) => void };

/** The component, reporting each press: the event is made once the caller's own handler has run. */
export function withOnPressTracking<Props extends WithPress>(Component: ComponentType<Props>) {
  return function Tracked({ getTrackingEvent, ...props }: Props & { getTrackingEvent: () => TrackingEvent }) {
    // Keeps the handlers out of the callback's dependencies: onPress stays the same function even
    // when the caller passes new ones on each render.
    const latest = useLatest({ getTrackingEvent, onPress: props.onPress });
    const onPress = useCallback(
      (...event: never[]) => {
        // If the handler throws, nothing is reported. A promise it returns isn't waited for.
        latest.current.onPress?.(...event);
        trackEvent(latest.current.getTrackingEvent());
      },
      [latest],
    );
    // onPress comes after the spread to replace the caller's, which would otherwise run without a
    // report. getTrackingEvent was taken out above and doesn't reach the component.
    return <Component {...(props as unknown as Props)} onPress={onPress} />;
  };
}

/**
 * Made once, outside of any render: each call gives a new component type, and React would mount
 * the button anew.
 */
export const TrackedHeaderIconButton = withOnPressTracking(HeaderIconButton);

const styles = StyleSheet.create({
  side: { flexDirection: 'row', justifyContent: 'space-between', gap: Spacing.S4 },
  dotEdge: {
    position: 'absolute',
    top: 2,
    right: 2,
    width: 12,
    height: 12,
    borderRadius: Radius.SMALL,
    backgroundColor: Color.WHITE,
    pointerEvents: 'none',
  },
  dot: {
    position: 'absolute',
    top: 1,
    right: 1,
    width: 9,
    height: 9,
    borderRadius: 4.5,
    backgroundColor: Color.RED_TOMATO,
  },
});
