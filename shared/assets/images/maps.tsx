/*
 * Draws four small maps as SVG, each a shared ground of streets with markers laid over it. The
 * ground sets up a space of 360 by 60 units and paints its children last, so markers lie above the
 * roads. A marker is placed in that space by the point it stands on, and its drawing rises from
 * there.
 */
import type { ReactNode } from 'react';
import { Circle, G, Path, Rect, Svg } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';

/** Streets seen from above, for a band that is much wider than high. What matters is at the left: a button covers the right. */
const Streets = ({ children }: { children: ReactNode }) => (
  <Svg viewBox="0 0 360 60" width="100%" height="100%" preserveAspectRatio="xMinYMid slice">
    <Rect width={360} height={60} fill={Color.GREY_ANTIFLASH} />
    <Path d="M0 0H62L44 34L0 40ZM228 60L250 22L330 14L360 30V60Z" fill={Color.GREEN_LAGOON} fillOpacity={0.22} />
    <Path d="M96 -4C104 22 150 26 168 64" stroke={Color.BLUE_VISTA} strokeOpacity={0.45} strokeWidth={13} fill="none" />
    <Path
      d="M-4 46L120 30L250 20L364 6M62 -4L34 64M206 -4L228 64M296 -4L284 64M120 30L112 64M250 20L364 46"
      stroke={Color.WHITE}
      strokeWidth={5}
      fill="none"
    />
    {children}
  </Svg>
);

/**
 * The tip is the origin of the path, so x and y name the spot on the ground. The head reaches 26
 * units higher: a pin at y 34 has its top at 8, and one below y 26 would leave the band.
 */
const Pin = ({ x, y, color }: { x: number; y: number; color: string }) => (
  <G transform={`translate(${x} ${y})`}>
    <Path d="M0 0C-2 -4 -9 -10 -9 -17A9 9 0 0 1 9 -17C9 -10 2 -4 0 0Z" fill={color} />
    <Circle cy={-17} r={3.5} fill={Color.WHITE} />
  </G>
);

/**
 * Like a pin, it stands on its tip. The frame rises 33 units, so a photo at y 42 begins at 9. The
 * hills are painted after the sky and cover its lower part.
 */
const Photo = ({ x, y, sky }: { x: number; y: number; sky: string }) => (
  <G transform={`translate(${x} ${y})`}>
    <Path d="M-15 -33H15V-4H4L0 0L-4 -4H-15Z" fill={Color.WHITE} stroke={Color.GREY_FRENCH} />
    <Rect x={-12} y={-30} width={24} height={23} fill={sky} />
    <Path d="M-12 -7V-13L-4 -20L3 -13L7 -17L12 -12V-7Z" fill={Color.GREEN_LAGOON} />
  </G>
);

/** Sites, each in the colour of its status. */
export const MapRooms = () => (
  <Streets>
    <Pin x={30} y={38} color={Color.ORANGE_BASIC} />
    <Pin x={140} y={34} color={Color.GREEN_LAGOON} />
    <Pin x={196} y={46} color={Color.ORANGE_BASIC} />
  </Streets>
);

export const MapPhotos = () => (
  <Streets>
    <Photo x={34} y={48} sky={Color.BLUE_LAVENDER} />
    <Photo x={104} y={42} sky={Color.YELLOW_EARTH} />
    <Photo x={184} y={52} sky={Color.BLUE_LAVENDER} />
  </Streets>
);

/**
 * The pins are 18 units wide and the closest two stand 38 apart, so none hides another.
 */
export const MapModularFolders = () => (
  <Streets>
    <Pin x={40} y={46} color={Color.BLUE_ZELFOR} />
    <Pin x={78} y={36} color={Color.BLUE_ZELFOR} />
    <Pin x={126} y={52} color={Color.BLUE_ZELFOR} />
    <Pin x={190} y={38} color={Color.BLUE_ZELFOR} />
  </Streets>
);

/** One report among its photos. */
export const MapModularFoldersDetails = () => (
  <Streets>
    <Photo x={48} y={50} sky={Color.BLUE_LAVENDER} />
    <Pin x={110} y={42} color={Color.BLUE_ZELFOR} />
    <Photo x={174} y={48} sky={Color.YELLOW_EARTH} />
  </Streets>
);
