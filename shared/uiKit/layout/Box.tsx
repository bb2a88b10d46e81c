/*
 * Turns short layout props into one style object for a `View`. Margins, paddings and the gap go
 * through `toPixels`, while the other props are placed in the style directly or switch a part of
 * it on. The component is memoized on shallow equality, so children created anew by the parent
 * still cause a render.
 */
import { memo, type ReactNode } from 'react';
import { type FlexStyle, View, type ViewProps } from 'react-native';
import { Color, debugBorder, getSpacingFromSizeValue, type SpacingValue, styleObject } from '../theme';

type BoxProps = {
  row?: boolean;
  bg?: keyof typeof Color;
  grow?: boolean;
  justify?: FlexStyle['justifyContent'];
  items?: FlexStyle['alignItems'];
  /** Margins and paddings: one side's wins over its axis'. */
  ml?: SpacingValue;
  mr?: SpacingValue;
  mt?: SpacingValue;
  mb?: SpacingValue;
  mh?: SpacingValue;
  mv?: SpacingValue;
  pl?: SpacingValue;
  pr?: SpacingValue;
  pt?: SpacingValue;
  pb?: SpacingValue;
  ph?: SpacingValue;
  pv?: SpacingValue;
  gap?: SpacingValue;
  height?: FlexStyle['height'];
  /** A hairline at the bottom or the top. */
  bb?: boolean;
  bt?: boolean;
  debugBorderColor?: string;
  pointerEvents?: ViewProps['pointerEvents'];
  children?: ReactNode;
};

/**
 * With `ml` and `mh` both given, the left margin takes `ml` and the right one, lacking `mr`, falls
 * back to `mh`. With neither, the spacing is `NONE`.
 */
const toPixels = (side: SpacingValue | undefined, axis?: SpacingValue) =>
  getSpacingFromSizeValue(side ?? axis ?? 'NONE');

export const Box = memo(function Box({ bg, debugBorderColor, pointerEvents, children, ...props }: BoxProps) {
  // Content that reaches past the edges is clipped. The borders are spread last, the debug border
  // after the hairlines, so it wins wherever they set the same property; a flag that is off
  // spreads nothing.
  const style = {
    overflow: 'hidden',
    flexDirection: props.row ? 'row' : 'column',
    backgroundColor: bg && Color[bg],
    flexGrow: props.grow ? 1 : 0,
    justifyContent: props.justify,
    alignItems: props.items,
    marginLeft: toPixels(props.ml, props.mh),
    marginRight: toPixels(props.mr, props.mh),
    marginTop: toPixels(props.mt, props.mv),
    marginBottom: toPixels(props.mb, props.mv),
    paddingLeft: toPixels(props.pl, props.ph),
    paddingRight: toPixels(props.pr, props.ph),
    paddingTop: toPixels(props.pt, props.pv),
    paddingBottom: toPixels(props.pb, props.pv),
    gap: toPixels(props.gap),
    height: props.height,
    ...(props.bb && styleObject.borderBottom),
    ...(props.bt && styleObject.borderTop),
    ...(debugBorderColor && debugBorder(debugBorderColor)),
  } as const;
  return (
    <View style={style} pointerEvents={pointerEvents}>
      {children}
    </View>
  );
});
