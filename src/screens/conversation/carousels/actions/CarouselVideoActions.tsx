/*
 * Puts the buttons for a film in a row: share it, play or pause it, and see where it was taken.
 * The play button takes its state and commands from the player context of the page, so it has to
 * be rendered inside that provider. The same button can stand in the middle of the page, where it
 * goes away while the film plays.
 */
import { audioPlayer } from 'platform/audioPlayer';
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { useLocalCopy } from 'shared/components/fileRows';
import type { VideoAttachment } from 'shared/core/domain/attachment';
import { getVideoMedia } from 'shared/core/runtime/helpers';
import { CarouselIconButton, Spacing, useBooleanFromSharedValue, VideoPlayerContext } from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';
import type { CarouselPageProps } from '../pages/types';
import { GeolocationAction } from './GeolocationAction';
import { ShareAction } from './ShareAction';

/** Of the film on its page. In the middle of the page it only offers to play. */
export function CarouselVideoPlayButton({ isOnlyForPlaying = false }: { isOnlyForPlaying?: boolean }) {
  const { t } = useTranslation();
  const { playing, play, pause } = useMeshContext(VideoPlayerContext);
  const isPlaying = useBooleanFromSharedValue(playing);
  const toggle = () => {
    // Returns before the voice player is touched: pausing a film leaves that one alone, and only
    // starting a film pauses it.
    if (isPlaying) return pause();
    // Nobody understands a film and a voice message at once.
    audioPlayer.pause();
    play();
  };
  if (isPlaying && isOnlyForPlaying) return null;
  return (
    <CarouselIconButton
      icon={isPlaying ? 'pause' : 'play-fill'}
      accessibilityLabel={t(isPlaying ? 'pause' : 'play')}
      style={isOnlyForPlaying && styles.inPage}
      onPress={toggle}
    />
  );
}

export function CarouselVideoActions<Item>(props: CarouselPageProps<Item, VideoAttachment>) {
  // The address is passed on from the first render, without the delay that photos have.
  const copy = useLocalCopy(getVideoMedia(props.attachment).downloadUrl);
  return (
    <>
      <ShareAction copy={copy} geolocation={props.attachment.geolocation} />
      <CarouselVideoPlayButton />
      <GeolocationAction roomId={props.roomId} attachment={props.attachment} />
    </>
  );
}

const styles = StyleSheet.create({ inPage: { padding: Spacing.S16 } });
