/*
 * Plays one video file from its path, with the hash appended so that a changed hash makes a new
 * source.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import type { ModernVideo } from 'shared/core/files';
import { useVideoPlayerContext, VideoPlayer, VideoPlayerContext } from 'shared/uiKit';

type UncontrolledVideoPlayerProps = { file: ModernVideo; uniqueHash: string; style?: StyleProp<ViewStyle> };

/** A film that nothing else controls: it stands at its beginning. */
export function UncontrolledVideoPlayer({ file, uniqueHash, style }: UncontrolledVideoPlayerProps) {
  // Each player makes a context of its own, so films on different pages of the carousel share no
  // state.
  const { ref, context } = useVideoPlayerContext();
  return (
    <VideoPlayerContext value={context}>
      <VideoPlayer ref={ref} url={`${file.path}?${uniqueHash}`} style={style} />
    </VideoPlayerContext>
  );
}
