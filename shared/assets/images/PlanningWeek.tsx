import { Path, Rect, Svg } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';

/** A week of a few people, for a card that is about three times as wide as high. */
export const PlanningWeek = () => (
  <Svg viewBox="0 0 180 60" width="100%" height="100%" preserveAspectRatio="xMidYMid slice">
    <Rect width={180} height={60} fill={Color.GREY_ANTIFLASH} />
    <Path d="M30 0V60M60 0V60M90 0V60M120 0V60M150 0V60M0 20H180M0 40H180" stroke={Color.WHITE} strokeWidth={2} />
    <Rect x={3} y={4} width={54} height={12} rx={3} fill={Color.ORANGE_BASIC} />
    <Rect x={93} y={4} width={24} height={12} rx={3} fill={Color.BLUE_AZURE} />
    <Rect x={33} y={24} width={84} height={12} rx={3} fill={Color.GREEN_LAGOON} />
    <Rect x={153} y={24} width={27} height={12} rx={3} fill={Color.YELLOW_ZELFOR} />
    <Rect x={0} y={44} width={27} height={12} rx={3} fill={Color.BLUE_AZURE} />
    <Rect x={63} y={44} width={24} height={12} rx={3} fill={Color.YELLOW_ZELFOR} />
    <Rect x={123} y={44} width={57} height={12} rx={3} fill={Color.ORANGE_BASIC} />
  </Svg>
);
