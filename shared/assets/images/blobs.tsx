import { Path, Svg } from 'react-native-svg';
import { Color } from 'shared/uiKit/theme';

/** Soft grounds for what stands in front of them. They fill their square. */

const createBlob = (color: string, path: string) => () => (
  <Svg viewBox="0 0 100 100" width="100%" height="100%">
    <Path d={path} fill={color} />
  </Svg>
);

export const BlueBlob = createBlob(
  Color.BLUE_AZURE,
  'M52 3C73 1 95 16 97 40C99 62 88 72 80 84C71 97 49 100 32 93C13 85 2 68 4 47C6 24 29 6 52 3Z',
);
export const GreenBlob = createBlob(
  Color.GREEN_ACTIVE,
  'M44 4C64 -1 84 8 92 26C100 44 99 63 87 79C75 95 55 99 37 95C18 90 4 77 3 56C2 33 20 10 44 4Z',
);
