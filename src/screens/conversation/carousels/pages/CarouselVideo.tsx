/*
 * Plays one film of a carousel inside the page frame that photos and films share. The attachment
 * yields a medium, its download URL is turned into a local path, and a preloader stands in the
 * player's place until there is one. The page, the play badge and the slider sit under one player
 * context, so they all work on the same player. Losing the focus pauses it.
 */
import { memo, useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useLocalPathFromFilePath } from 'shared/components/fileRows';
import type { ImageSize, VideoAttachment } from 'shared/core/domain/attachment';
import { FileAllocator } from 'shared/core/files';
import { getVideoMedia } from 'shared/core/runtime/helpers';
import {
  CAROUSEL_UI_BACKGROUND,
  CarouselUI,
  ImageManipulation,
  Preloader,
  Spacing,
  useCarousel,
  useCarouselIsFocused,
  useVideoPlayerContext,
  VideoPlayer,
  VideoPlayerContext,
  VideoPlayerSlider,
} from 'shared/uiKit';
import { CarouselVideoActions, CarouselVideoPlayButton } from '../actions/CarouselVideoActions';
import { GenericCarouselAttachment } from './GenericCarouselAttachment';
import type { CarouselPageProps } from './types';

function VideoPage<Item>(props: CarouselPageProps<Item, VideoAttachment>) {
  const { index, item, attachment, onAnswer, onDelete } = props;
  // The copy that every phone plays may come while somebody watches the film as it was sent.
  const [watched, setWatched] = useState<VideoAttachment['original']>();
  // The pinned medium wins over the current choice. If the attachment gets another copy during
  // playback, the URL and the path stay as they were and the player isn't given a new source.
  const media = watched ?? getVideoMedia(attachment);
  const path = useLocalPathFromFilePath(media.downloadUrl);
  const [size, setSize] = useState<ImageSize>();
  const { ref, context } = useVideoPlayerContext();
  const { Tool } = useCarousel();
  const isFocused = useCarouselIsFocused(index);
  useEffect(() => {
    // The ref is empty while the preloader is shown, as no player is mounted then.
    if (!isFocused) ref.current?.pause();
  }, [isFocused, ref]);
  // Reports with a width of 0 still set the size, but they pin nothing, so a better copy can
  // replace this one.
  const onVideoSize = (pictureSize: ImageSize) => {
    setSize(pictureSize);
    // Without a picture only the sound of it can be played here. And what still waits to be sent is soon elsewhere.
    if (pictureSize.width > 0 && FileAllocator.isRemotePath(media.downloadUrl)) setWatched(media);
  };
  return (
    <VideoPlayerContext value={context}>
      <GenericCarouselAttachment
        index={index}
        attachment={attachment}
        actions={<CarouselVideoActions {...props} />}
        onAnswer={onAnswer && (() => onAnswer(item))}
        onDelete={onDelete && (() => onDelete(item))}
      >
        {path ? (
          <ImageManipulation name={media.filename} path={path} mediaSize={size}>
            <VideoPlayer ref={ref} url={path} onVideoSize={onVideoSize} />
          </ImageManipulation>
        ) : (
          <Preloader absoluteFill color="WHITE" />
        )}
        <CarouselUI index={index} inverted style={styles.badge}>
          <CarouselVideoPlayButton isOnlyForPlaying />
        </CarouselUI>
        <Tool index={index} forwardMeshContext={films} style={styles.tool}>
          <VideoPlayerSlider />
        </Tool>
      </GenericCarouselAttachment>
    </VideoPlayerContext>
  );
}

export const CarouselVideo = memo(VideoPage) as typeof VideoPage;

/**
 * Kept outside the component so that Tool gets the same array at each render.
 */
const films = [VideoPlayerContext];

/**
 * The badge's top edge starts at half the height and moves up by 28, which centres a badge 56
 * high. The radius of 28 makes it round at that size.
 */
const styles = StyleSheet.create({
  tool: { paddingHorizontal: Spacing.S16, paddingVertical: Spacing.S8 },
  badge: {
    position: 'absolute',
    alignSelf: 'center',
    top: '50%',
    marginTop: -28,
    borderRadius: 28,
    backgroundColor: CAROUSEL_UI_BACKGROUND,
  },
});
