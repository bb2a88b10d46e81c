/*
 * Draws the same row of wave icons twice, one copy exactly over the other, and uncovers the front
 * one from the left as the recording goes on. The colours are worked out separately and passed in,
 * so that whoever draws the waves can use them for its controls too.
 */
import { StyleSheet, View } from 'react-native';
import { Color, Icon } from 'shared/uiKit';

const waves = [0, 1, 2, 3, 4];

/**
 * The two shapes take turns: the indexes 0 to 4 give 02, 01, 02, 01, 02.
 */
export const getWaveIconFromIndex = (index: number) => (index % 2 === 1 ? 'recording-01' : 'recording-02');

const Waves = ({ color }: { color: string }) => (
  <View style={styles.waves}>
    {waves.map((index) => (
      <Icon key={index} name={getWaveIconFromIndex(index)} size="MEDIUM" color={color} />
    ))}
  </View>
);

export type WaveColors = { backWavesColor: string; wavesColor: string; waveBackgroundColor: string };

/** What one's own, other people's and framed recordings look like. */
export function useColors({
  isMessageReplyOrForward,
  isReply,
}: {
  isMessageReplyOrForward: boolean;
  isReply: boolean;
}): WaveColors {
  // Being framed outweighs whose message it is: one's own recording in a frame gets the grey waves
  // on white, just like other people's.
  if (!isMessageReplyOrForward && !isReply)
    return { backWavesColor: Color.BLUE_VISTA, wavesColor: Color.WHITE, waveBackgroundColor: Color.BLUE_SAVOY };
  return {
    backWavesColor: Color.GREY_TAUPE,
    wavesColor: Color.GREY_JET,
    waveBackgroundColor: isMessageReplyOrForward ? Color.WHITE : Color.GREY_ANTIFLASH,
  };
}

/** Fills up while the recording plays, from 0 to 100. At rest it is full. */
export const AudioWaves = ({ progress, colors }: { progress: number; colors: WaveColors }) => (
  <View style={[styles.pill, { backgroundColor: colors.waveBackgroundColor }]}>
    <View style={styles.behind}>
      <Waves color={colors.backWavesColor} />
    </View>
    <View style={styles.frontPlace}>
      <View style={[styles.front, { width: `${progress || 100}%` }]}>
        <Waves color={colors.wavesColor} />
      </View>
    </View>
  </View>
);

/**
 * Used for the pill and again for the place of the front copy. That one is positioned absolutely
 * and ignores the pill's padding, so without the same insets the two copies would drift apart. It
 * also makes a width of 50% half of the waves, not half of the pill.
 */
const PADDING = { vertical: 10, horizontal: 14 };
const styles = StyleSheet.create({
  pill: { borderRadius: 25, paddingVertical: PADDING.vertical, paddingHorizontal: PADDING.horizontal },
  waves: { flexDirection: 'row' },
  behind: { opacity: 0.4 },
  frontPlace: {
    position: 'absolute',
    top: PADDING.vertical,
    bottom: PADDING.vertical,
    left: PADDING.horizontal,
    right: PADDING.horizontal,
  },
  front: { height: '100%', overflow: 'hidden' },
});
