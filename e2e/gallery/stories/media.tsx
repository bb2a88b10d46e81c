/*
 * Shows images at several sizes, an album that opens in a full carousel, and a bare carousel over
 * 500 numbers. In the album, a pressed thumbnail sets the first page, and each page is either a
 * photo or a film with the same title, caption and bottom bar around it. The film shares its
 * player through a context, from which the play buttons read their state. The number pages are
 * driven from outside through a handle and by shortening the list.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  Button,
  CAROUSEL_UI_BACKGROUND,
  Carousel,
  type CarouselHandle,
  CarouselIconButton,
  CarouselUI,
  Image,
  type ImageProps,
  Pressable,
  Sheet,
  Text,
  useBooleanFromSharedValue,
  useCarousel,
  useCarouselIsFocused,
  useCarouselOpenClose,
  useVideoPlayerContext,
  VideoPlayer,
  VideoPlayerContext,
  VideoPlayerSlider,
} from 'shared/uiKit';
import { useMeshContext } from 'shared/uiKit/hooks';

/** The pictures themselves come from whoever answers these addresses. */
const stored = (name: string) => `${location.origin}/storage/${name}.jpg`;
const filmAddress: string = require('../media/crane.webm');

/**
 * The style comes after the spread, so a style passed in is overridden; the size is set through
 * side alone.
 */
const Sized = ({ side, ...props }: ImageProps & { side: number }) => (
  <Image {...props} style={{ width: side, height: side, borderRadius: 6 }} />
);

const Images = () => (
  <View style={styles.page}>
    <Image source={stored('site-1')} preferredSize="medium" contentFit="cover" style={styles.wide} alt="Site" />
    <View style={[styles.row, styles.wrapping]}>
      {['crack-2', 'delivery-3', 'site-4'].map((name) => (
        <Sized key={name} side={110} source={{ uri: stored(name) }} preferredSize="thumbnail" contentFit="cover" />
      ))}
    </View>
    <View style={styles.row}>
      <Sized side={110} source={stored('missing')} preferredSize="thumbnail" testID="missing" />
      <Sized side={56} source={stored('missing')} preferredSize="thumbnail" />
      <Sized side={32} source={stored('missing')} preferredSize="thumbnail" />
    </View>
  </View>
);

/**
 * isFilm is either true or absent, so a plain truth test is enough. The name does several jobs:
 * React key, title, caption lookup and, for photos, the stored file name. It must therefore be
 * unique.
 */
type Item = { name: string; isFilm?: true };
const items: readonly Item[] = [
  { name: 'site-1' },
  { name: 'crack-2' },
  { name: 'crane', isFilm: true },
  { name: 'plan-1' },
  { name: 'site-5' },
];
/**
 * The type promises a string for every name, but most items have no entry. The lookup then gives
 * undefined, and Chrome leaves the caption out.
 */
const captions: Readonly<Record<string, string>> = {
  'crack-2': 'The crack above the lintel is 3 mm wide now. It was 2 mm last week, so the engineer comes on Thursday.',
};

/**
 * The bottom bar holds a PlayButton only for a film, and that button reads VideoPlayerContext.
 * That is why the context is handed to Bottom for films; a photo has no player around it to pass
 * on.
 */
function Chrome({ item, index }: { item: Item; index: number }) {
  const { Title, Caption, Bottom } = useCarousel();
  return (
    <>
      <Title index={index}>
        <Text color="WHITE" weight="medium" style={styles.centred} id="title">
          {item.name}
        </Text>
        <Text color="WHITE" size="SMALL" style={styles.centred}>
          Today at 10:24
        </Text>
      </Title>
      {captions[item.name] && (
        <Caption index={index} style={styles.caption}>
          <Text color="WHITE">{captions[item.name]}</Text>
        </Caption>
      )}
      <Bottom index={index} forwardMeshContext={item.isFilm && [VideoPlayerContext]} style={styles.bottom}>
        <CarouselIconButton icon="share-07" accessibilityLabel="share" />
        {item.isFilm && <PlayButton />}
        <CarouselIconButton icon="trash-01" accessibilityLabel="delete" />
      </Bottom>
    </>
  );
}

function PlayButton() {
  const { playing, play, pause } = useMeshContext(VideoPlayerContext);
  // Turns the shared value into React state, so the icon, the label and the action of a press
  // change together when playback starts or stops.
  const isPlaying = useBooleanFromSharedValue(playing);
  return (
    <CarouselIconButton
      icon={isPlaying ? 'pause' : 'play-fill'}
      accessibilityLabel={isPlaying ? 'pause' : 'play'}
      onPress={() => (isPlaying ? pause() : play())}
    />
  );
}

function Film({ item, index }: { item: Item; index: number }) {
  const { ref, context } = useVideoPlayerContext();
  const { Tool } = useCarousel();
  const isFocused = useCarouselIsFocused(index);
  // Stays undefined until the whole film has been downloaded. Until then no VideoPlayer is mounted
  // and the ref is empty, while the controls are already drawn.
  const [copy, setCopy] = useState<string>();
  useEffect(() => {
    // The player gets an object URL of the downloaded blob, not the film's own address.
    void fetch(filmAddress).then(async (answer) => setCopy(URL.createObjectURL(await answer.blob())));
  }, []);
  // Pauses the film when its page loses the focus. Coming back does not start it again. The
  // optional call covers the time before the player exists.
  useEffect(() => {
    if (!isFocused) ref.current?.pause();
  }, [isFocused, ref]);
  return (
    <VideoPlayerContext value={context}>
      {copy && <VideoPlayer ref={ref} url={copy} />}
      <CarouselUI index={index} inverted style={styles.badge}>
        <PlayButton />
      </CarouselUI>
      <Tool index={index} forwardMeshContext={[VideoPlayerContext]} style={styles.tool}>
        <VideoPlayerSlider />
      </Tool>
      <Chrome item={item} index={index} />
    </VideoPlayerContext>
  );
}

function Photo({ item, index }: { item: Item; index: number }) {
  return (
    <>
      <Image source={stored(item.name)} preferredSize="large" contentFit="contain" style={styles.photo} />
      <Chrome item={item} index={index} />
    </>
  );
}

/**
 * Takes Page from the carousel's context, so it can only be rendered inside a Carousel. The index
 * has to be passed down because the title, bars and focus check all use it.
 */
function ItemPage({ item, index }: { item: Item; index: number }) {
  const { Page } = useCarousel();
  return (
    <Page index={index}>{item.isFilm ? <Film item={item} index={index} /> : <Photo item={item} index={index} />}</Page>
  );
}

const insets = { top: 24, bottom: 16 };
type AlbumProps = { initialIndex: number; onClose: () => void; onFocusedChange: (index: number) => void };
/**
 * open stands after the spread and is constant, so the carousel counts as open for as long as the
 * sheet renders it. Opening and closing are steered by the open prop given to the sheet.
 */
const AlbumSheet = Sheet({ default: 'overlay' }).create<AlbumProps>(() => (props) => (
  <Carousel
    items={items}
    keyExtractor={({ name }) => name}
    renderItem={({ item, index }) => <ItemPage item={item} index={index} />}
    insets={insets}
    {...props}
    open
  />
));

function Album() {
  // The index of the pressed thumbnail, or undefined when no album is wanted. It is cleared in
  // onClosed and not in onClose, so initialIndex does not jump to 0 while the sheet is still
  // closing.
  const [shown, setShown] = useState<number>();
  const [focused, setFocused] = useState<number>();
  // Compares with undefined because index 0, the first picture, is a valid choice and would fail a
  // truth test.
  const { open, onClose } = useCarouselOpenClose(shown !== undefined);
  return (
    <View style={styles.page}>
      <View style={[styles.row, styles.wrapping]}>
        {items.map(({ name, isFilm }, index) => (
          <Pressable key={name} id={`open-${name}`} onPress={() => setShown(index)}>
            <Sized side={110} source={stored(isFilm ? 'site-2' : name)} preferredSize="thumbnail" contentFit="cover" />
          </Pressable>
        ))}
      </View>
      <Text id="focused">{focused}</Text>
      <AlbumSheet
        open={open}
        onClose={onClose}
        onClosed={() => setShown(undefined)}
        initialIndex={shown ?? 0}
        onFocusedChange={setFocused}
      />
    </View>
  );
}

const many = Array.from({ length: 500 }, (_, index) => index);
/**
 * The key comes from the number itself and not from its position, so after the first page is
 * dropped the others keep their keys.
 */
const keyOf = String;
const renderNumber = ({ item }: { item: number }) => (
  <Text color="WHITE" size="H1" style={styles.number} id={`page-${item}`}>
    {item}
  </Text>
);

/**
 * With isPlain the carousel gets no onClose and its UI is disabled; otherwise closing is only
 * reported and the carousel stays open.
 */
function Pages({ from, isPlain = false }: { from: number; isPlain?: boolean }) {
  const handle = useRef<CarouselHandle>(null);
  // Hides the album's items of the same name. Cut shortens the list from 500 to 2 and then to
  // none, so both a shrunken and an empty carousel can be reached while it is open. "Drop first"
  // moves every remaining number one index down.
  const [items, setItems] = useState<readonly number[]>(many);
  const [reports, setReports] = useState<readonly string[]>([]);
  const report = (text: string) => setReports((before) => [...before, text]);
  return (
    <>
      <Carousel
        open
        items={items}
        keyExtractor={keyOf}
        renderItem={renderNumber}
        handle={handle}
        initialIndex={from}
        onFocusedChange={(index) => report(`page ${index}`)}
        // As of a phone held on its side.
        insets={{ left: 44 }}
        onClose={isPlain ? undefined : () => report('close')}
        disableUi={isPlain}
      />
      <View style={[styles.row, styles.controls]}>
        <Button size="SMALL" text="3" onPress={() => handle.current?.goto(3)} />
        <Button
          size="SMALL"
          text="Cut"
          onPress={() => setItems((before) => before.slice(0, before.length > 2 ? 2 : 0))}
        />
        <Button size="SMALL" text="Drop first" onPress={() => setItems((before) => before.slice(1))} />
        <Text id="reports">{reports.join(', ')}</Text>
      </View>
    </>
  );
}

export const stories = {
  images: Images,
  album: Album,
  pages: () => <Pages from={400} />,
  // The index -1 lies before the first page, so this carousel starts from a value outside 0 to
  // 499.
  plainPages: () => <Pages from={-1} isPlain />,
};

/**
 * Declared last, which works because the components read it only when they render, after the
 * module has loaded. The negative margin of badge moves it up by 28, which centres a badge 56 high
 * on the middle line.
 */
const styles = StyleSheet.create({
  page: { padding: 16, gap: 12 },
  row: { flexDirection: 'row', gap: 12, alignItems: 'center' },
  wrapping: { flexWrap: 'wrap' },
  wide: { height: 200, borderRadius: 12 },
  photo: { flex: 1 },
  centred: { textAlign: 'center' },
  caption: { paddingHorizontal: 16, paddingVertical: 8 },
  bottom: { paddingVertical: 12 },
  tool: { paddingHorizontal: 16, paddingVertical: 8 },
  number: { flex: 1, textAlign: 'center', textAlignVertical: 'center' },
  controls: { padding: 8 },
  badge: {
    position: 'absolute',
    alignSelf: 'center',
    top: '50%',
    marginTop: -28,
    padding: 16,
    borderRadius: 28,
    backgroundColor: CAROUSEL_UI_BACKGROUND,
  },
});
