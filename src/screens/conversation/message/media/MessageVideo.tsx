/*
 * Shows a video message as a still player with a play badge, or a preloader until there is a local
 * path for the file. It handles no press itself: MediaFrame wraps it in the opener and puts the
 * caption below.
 */
import { VideoView } from 'platform/videoView';
import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useLocalPathFromFilePath } from 'shared/components/fileRows';
import { useMessageStyles } from 'shared/components/message';
import { utils } from 'shared/core/modules/message';
import { getVideoMedia } from 'shared/core/runtime/helpers';
import { Color, ColorStyle, Icon, Preloader } from 'shared/uiKit';
import type { MessageBodyProps } from '../types';
import { MediaFrame } from './MediaFrame';
import { getResizedDimensions } from './mediaSize';

/**
 * Sides of 0 send getResizedDimensions down its branch for unknown sizes, so a list 400 wide gives
 * a box of 320 by 224.
 */
const unknownSize = { width: 0, height: 0 };

/** A film at its first picture. It plays where it has the whole screen. */
export const MessageVideo = memo(function MessageVideo({ sizerWidth, ...props }: MessageBodyProps<'video'>) {
  const { message } = props;
  // An undefined path keeps the bubble's colour behind the preloader. Any other value makes the
  // bubble transparent and gives the box its own background, but the player also needs the path
  // not to be empty.
  const path = useLocalPathFromFilePath(message.attachment && getVideoMedia(message.attachment).downloadUrl);
  const { textColor } = useMessageStyles({
    isReply: message.isReply,
    hasReactions: utils.messageHasReactions(message),
  });
  // The size depends on the list's width alone, so the box doesn't jump when the film arrives.
  const size = useMemo(() => getResizedDimensions(unknownSize, sizerWidth), [sizerWidth]);
  return (
    <MediaFrame {...props} width={size.width} isLoaded={path !== undefined}>
      <View style={[styles.box, size, path !== undefined && styles.behindPicture]}>
        {path ? (
          <>
            <VideoView uri={path} contentFit="cover" style={StyleSheet.absoluteFill} />
            <View style={styles.badge}>
              <Icon name="play-fill" color="FONT_LOW_EMPHASIS" />
            </View>
          </>
        ) : (
          <Preloader size={28} color={textColor} />
        )}
      </View>
    </MediaFrame>
  );
});

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  // All there is to see of a film that this phone can't read.
  behindPicture: { backgroundColor: ColorStyle.BACKGROUND_STANDARD },
  badge: {
    width: 60,
    height: 60,
    borderRadius: 30,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Color.GREY_ANTIFLASH,
  },
});
