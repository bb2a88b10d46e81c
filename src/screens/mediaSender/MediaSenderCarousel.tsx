/*
 * Shows the files staged for a context as full pages in a carousel without its own controls. It
 * reads the list from the store by the id of the context, while the parent steers it through
 * `handle` and hears of page changes through `onFocusedChange`. The memo spares the pages a render
 * on each change of the caption, as long as the parent passes the same props.
 */
import { memo, type Ref } from 'react';
import { StyleSheet } from 'react-native';
import { useSelector } from 'react-redux';
import type { ModernFile } from 'shared/core/files';
import { selectFilesInSenderBucket } from 'shared/core/modules/fileBucket';
import { generateContextId, type MediaSenderContext } from 'shared/core/runtime/helpers';
import { Carousel, type CarouselHandle, Image } from 'shared/uiKit';
import { UncontrolledVideoPlayer } from './UncontrolledVideoPlayer';

/**
 * Path and filename together tell the pages apart, so both have to stay stable while a file is
 * shown.
 */
const getKey = ({ path, filename }: ModernFile) => `${path}-${filename}`;

type PageProps = { file: ModernFile; uniqueHash: string };

function MediaPage({ file, uniqueHash }: PageProps) {
  switch (file.contentType) {
    case 'image':
      return <Image source={`${file.path}?${uniqueHash}`} contentFit="contain" style={StyleSheet.absoluteFill} />;
    case 'video':
      return <UncontrolledVideoPlayer file={file} uniqueHash={uniqueHash} style={StyleSheet.absoluteFill} />;
    // A file of another type still takes up a page, which stays blank, so indexes keep matching
    // the list.
    default:
      return null;
  }
}

type MediaSenderCarouselProps = {
  context: MediaSenderContext;
  /** Of the page to begin with. */
  initialIndex: number;
  uniqueHash: string;
  onFocusedChange: (index: number) => void;
  handle: Ref<CarouselHandle>;
};

/** The files that wait for this place, one to a page. */
export const MediaSenderCarousel = memo(function MediaSenderCarousel({
  context,
  uniqueHash,
  ...props
}: MediaSenderCarouselProps) {
  const { list } = useSelector(selectFilesInSenderBucket(generateContextId(context)));
  return (
    <Carousel
      {...props}
      open
      disableUi
      items={list}
      keyExtractor={getKey}
      renderItem={({ item }) => <MediaPage file={item} uniqueHash={uniqueHash} />}
    />
  );
});
