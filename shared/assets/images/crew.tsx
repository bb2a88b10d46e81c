/*
 * Holds the figures that the pictures share, drawn as groups to be put inside a picture's own Svg.
 * Each one hands its place to the same wrapper, which moves, turns, scales and mirrors it. Figures
 * nest: a worker holds a head, a head holds a helmet, and the inner offsets scale along with the
 * outer figure.
 */
import type { ReactNode } from 'react';
import { Circle, G, Path, Rect } from 'react-native-svg';
import { Color, opacify, ZColors } from 'shared/uiKit/theme';

/** Who and what stands in every picture. A figure has its feet on its own origin. */
type Place = { x: number; y: number; scale?: number; isFlipped?: boolean; angle?: number };

/**
 * The transforms work from right to left: mirror and scale about the origin, then turn, then move.
 * So x and y stay in the units of the parent. A flipped bird at 108, 98 with scale 1.7 has the tip
 * of its beak, 16 and -15 in its own units, at 80.8, 72.5.
 */
const At = ({ x, y, scale = 1, isFlipped = false, angle = 0, children }: Place & { children: ReactNode }) => (
  <G transform={`translate(${x} ${y}) rotate(${angle}) scale(${isFlipped ? -scale : scale} ${scale})`}>{children}</G>
);

/**
 * Taken by its position, so a new order in that list changes this skin and the hair that borrows
 * from it.
 */
const brown = ZColors.Colors[7];
export const Skin = {
  PALE: { face: opacify(Color.ORANGE_BASIC, 0.5), neck: opacify(Color.ORANGE_BASIC, 0.65) },
  BROWN: { face: opacify(brown, 0.8), neck: opacify(brown, 0.95) },
} as const;

/**
 * The ridge follows the colour unless it is given. Its default reads the colour, which therefore
 * has to be destructured first.
 */
type HelmetProps = Place & { color?: string; ridge?: string };

/** 34 wide, its brim on the origin. */
const Helmet = ({ color = Color.YELLOW_ZELFOR, ridge = opacify(color, 0.5), ...place }: HelmetProps) => (
  <At {...place}>
    <Path d="M-14 -3C-14 -13 -8 -18 0 -18S14 -13 14 -3Z" fill={color} />
    <Rect x={-3} y={-19.5} width={6} height={15} rx={3} fill={ridge} />
    <Rect x={-17} y={-5} width={34} height={5} rx={2.5} fill={color} />
  </At>
);

type HeadProps = Place & {
  /**
   * Left out, it reaches the helmet as undefined, and the helmet's own yellow applies.
   */
  helmet?: string;
  skin?: (typeof Skin)[keyof typeof Skin];
  /**
   * Drawn before the face, which covers its middle: what shows is a rim at the sides and the ends
   * below the chin. Without it nothing is drawn.
   */
  hair?: string;
  isAsleep?: boolean;
};

/** Its middle on the origin, 34 wide with the helmet. */
export const Head = ({ helmet, skin = Skin.PALE, hair, isAsleep = false, ...place }: HeadProps) => (
  <At {...place}>
    {hair && <Path d="M-14.5 -2H14.5V10C14.5 17 9 18 6 14H-6C-9 18 -14.5 17 -14.5 10Z" fill={hair} />}
    <Circle cx={0} cy={0} r={13} fill={skin.face} />
    <Path
      d={
        isAsleep
          ? 'M-7 2Q-4.5 4.5 -2 2M2 2Q4.5 4.5 7 2M-2.5 7.5Q0 9.5 2.5 7.5'
          : 'M-4.5 1.5V2.5M4.5 1.5V2.5M-3.5 6.8Q0 9.5 3.5 6.8'
      }
      stroke={Color.GREY_JET}
      strokeWidth={1.8}
      strokeLinecap="round"
      fill="none"
    />
    <Helmet x={0} y={-2} color={helmet} />
  </At>
);

/**
 * A worker needs its own default for the skin, as it draws the neck itself. The head comes last
 * and hides the top of the neck.
 */
type WorkerProps = HeadProps & { vest?: string; stripe?: string };

/** Down to the chest, 56 wide and 62 high. */
export const Worker = ({
  helmet,
  skin = Skin.PALE,
  hair,
  vest = Color.BLUE_ZELFOR,
  stripe = Color.YELLOW_ZELFOR,
  ...place
}: WorkerProps) => (
  <At {...place}>
    <Path d="M-28 0V-7C-28 -21 -18 -27 0 -27S28 -21 28 -7V0Z" fill={vest} />
    <Path d="M-17 -24.5 -11 -26.2V0H-17ZM17 -24.5 11 -26.2V0H17Z" fill={stripe} />
    <Path d="M-5.5 -35H5.5V-26A5.5 5.5 0 0 1 -5.5 -26Z" fill={skin.neck} />
    <Head x={0} y={-41} helmet={helmet} skin={skin} hair={hair} />
  </At>
);

/** The site's bird, who wears a helmet like everybody: 34 wide and 30 high. */
export const Bird = (place: Place) => (
  <At {...place}>
    <Path d="M-2.5 -3V0M3.5 -3V0" stroke={Color.GREY_JET} strokeWidth={1.6} strokeLinecap="round" />
    <Path d="M-7 -14L-18.5 -17.500C-20 -10 -14 -4.5 -6 -4.500Z" fill={Color.BLUE_SAVOY} />
    <Circle cx={0} cy={-12} r={10.5} fill={Color.BLUE_ZELFOR} />
    <Path d="M10.4 -13.500A10.5 10.5 0 0 1 0.5 -1.500C-1.5 -8 3 -14 10.4 -13.500Z" fill={Color.ORANGE_BASIC} />
    <Path d="M-9.5 -13.500C-4 -15 1.5 -11.5 1.5 -5.500C-4.5 -3.5 -9.5 -7 -9.5 -13.500Z" fill={Color.BLUE_VISTA} />
    <Path d="M9.5 -18L16 -15L9.8 -12.800Z" fill={Color.YELLOW_EARTH} />
    <Circle cx={5} cy={-15} r={1.5} fill={Color.WHITE} />
    <Helmet x={0.5} y={-17.5} scale={0.6} />
  </At>
);

/** 40 wide. */
export const Cloud = ({ color = Color.BLUE_LAVENDER, ...place }: Place & { color?: string }) => (
  <At {...place}>
    <Path d="M6 0A6 6 0 0 1 7 -12A9 9 0 0 1 24 -14A7.5 7.5 0 0 1 34 -11A5.6 5.6 0 0 1 34 0Z" fill={color} />
  </At>
);
