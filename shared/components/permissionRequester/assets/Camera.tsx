/*
 * A picture for the camera permission, drawn from plain shapes in paint order: each later shape
 * covers the earlier ones.
 */
import { Circle, Path, Rect, Svg, type SvgProps } from 'react-native-svg';
import { Bird } from 'shared/assets/images/crew';
import { Color } from 'shared/uiKit/theme';

/**
 * The props are spread after viewBox, so a caller can set the size and could also replace the
 * viewBox. Body, stripe and lens have to keep their order, or the body would hide the lens.
 */
export const Camera = (props: SvgProps) => (
  <Svg viewBox="0 0 191 157" {...props}>
    <Circle cx={96} cy={79} r={77} fill={Color.BLUE_COOL} />
    <Rect x={36} y={42} width={26} height={14} rx={5} fill={Color.YELLOW_ZELFOR} />
    <Path d="M74 52L82 38A8 8 0 0 1 89 34H113A8 8 0 0 1 120 38L128 52Z" fill={Color.BLUE_SAVOY} />
    <Rect x={18} y={50} width={156} height={92} rx={16} fill={Color.BLUE_ZELFOR} />
    <Rect x={18} y={72} width={156} height={14} fill={Color.BLUE_SAVOY} />
    <Circle cx={101} cy={97} r={36} fill={Color.WHITE} />
    <Circle cx={101} cy={97} r={27} fill={Color.GREY_JET} />
    <Circle cx={101} cy={97} r={16} fill={Color.BLUE_VISTA} />
    <Circle cx={94} cy={90} r={6} fill={Color.WHITE} />
    <Bird x={150} y={51} scale={1.5} isFlipped />
  </Svg>
);
