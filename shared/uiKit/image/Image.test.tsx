/*
 * Checks which source and placeholder Image hands to the platform's view, and what it does after a
 * load or a failure. That view is replaced by one that draws nothing and records its props, so a
 * test reads the latest record and calls its onLoad or onError by hand. The environment is fixed
 * too, which makes the proxy's queries predictable.
 */
import { act, render, screen, userEvent } from '@testing-library/react-native';
import type { ImageViewProps } from 'platform/imageView';
import { Image, type ImageProps } from '.';

/**
 * Jest lets a mock factory use an outside variable only if its name starts with "mock". The
 * factory reads it at each drawing, so show may put a new array in its place.
 */
let mockShown: ImageViewProps[] = [];
jest.mock('platform/imageView', () => ({
  ImageView: (props: ImageViewProps) => {
    mockShown.push(props);
    return null;
  },
}));
jest.mock('react-i18next', () => ({ useTranslation: () => ({ t: (key: string) => key }) }));
jest.mock('shared/core/runtime/environment', () => ({
  getEnvironment: () => ({ IMAGE_PROXY: { ENABLED: true } }),
  getImageProxyUrl: () => 'http://localhost:4400/images',
  getHostUrl: () => 'http://localhost:4400',
}));

const storage = 'http://localhost:4400/storage/rooms/1';
const last = () => {
  const props = mockShown.at(-1);
  if (!props) throw new Error('No picture is shown');
  return props;
};
/**
 * Emptying the record first makes sure that the result belongs to this picture and not to one
 * shown before.
 */
async function show(props: ImageProps) {
  mockShown = [];
  await render(<Image {...props} />);
  return last();
}
const queryOf = ({ source }: ImageViewProps) =>
  typeof source === 'object' ? Object.fromEntries(new URL(source.uri).searchParams) : undefined;
const load = ({ source, onLoad }: ImageViewProps, width: number, height: number) =>
  act(async () => onLoad?.({ source: typeof source === 'object' ? source.uri : '', width, height }));

// The whole query is compared, so a parameter too many fails as well: the original size sends the
// url alone, even with contentFit "cover".
test.each<[string, ImageProps, object]>([
  ['in full', {}, {}],
  ['in full when asked for', { preferredSize: 'original', contentFit: 'cover' }, {}],
  ['to cover its box', { preferredSize: 'thumbnail', contentFit: 'cover' }, { coverMax: '256x256' }],
  ['to fit into its box', { preferredSize: 'thumbnail' }, { containMax: '256x256' }],
  [
    'in a size of its own',
    { preferredSize: { width: 90, height: 60 }, quality: 50 },
    { containMax: '90x60', quality: '50' },
  ],
])('a stored picture is asked for %s', async (_, props, query) => {
  const url = `${storage}/a.jpg`;
  expect(queryOf(await show({ source: { uri: url }, ...props }))).toEqual({ url, ...query });
});

test.each([
  ['https://example.org/a.jpg', { uri: 'https://example.org/a.jpg' }],
  ['/device-files/a.jpg', { uri: '/device-files/a.jpg' }],
  [7, 7],
  [undefined, undefined],
])('the picture %s is shown as it is, and whoever waits for it is told', async (source, shown) => {
  const onLoad = jest.fn();
  const view = await show({ source, preferredSize: 'large', onLoad });
  expect(view.source).toEqual(shown);
  expect(view.placeholder).toBeUndefined();
  await load(view, 30, 20);
  expect(onLoad).toHaveBeenCalledWith(expect.objectContaining({ width: 30, height: 20 }));
});

// What was seen outlives the single component, so the order of the loads matters. The file names
// are used in this test only, which keeps loads of other tests out.
test('a large picture opens over the nearest copy that was seen', async () => {
  const thumbnail = await show({ source: `${storage}/site-thumbnail.jpg`, preferredSize: 'small' });
  await load(thumbnail, 256, 192);
  const large = await show({ source: `${storage}/site.jpg`, preferredSize: 'large' });
  expect(large.placeholder).toEqual(thumbnail.source);

  const medium = await show({ source: `${storage}/site.jpg`, preferredSize: 'medium' });
  await load(medium, 1600, 1200);
  // The picture's own load must not replace the placeholder it was opened with.
  expect(last().placeholder).toEqual(thumbnail.source);
  // The thumbnail is now the latest one loaded, yet the medium copy still wins, being nearer in
  // size to the large one.
  await load(thumbnail, 256, 192);
  expect((await show({ source: `${storage}/site.jpg`, preferredSize: 'large' })).placeholder).toEqual(medium.source);

  const own = { uri: 'data:,' };
  expect((await show({ source: `${storage}/site.jpg`, preferredSize: 'large', placeholder: own })).placeholder).toBe(
    own,
  );
});

test('a picture that did not load is tried again by itself, ever later', async () => {
  jest.useFakeTimers();
  const view = await show({ source: 'https://example.org/a.jpg' });
  // The pause is 5000 times 2 to the power of failures minus 1: 5000 after the first failure,
  // 10000 after the second. One millisecond before its end nothing may have been drawn.
  for (const pause of [5000, 10_000]) {
    await act(async () => last().onError?.());
    mockShown = [];
    await act(() => jest.advanceTimersByTimeAsync(pause - 1));
    expect(mockShown).toEqual([]);
    await act(() => jest.advanceTimersByTimeAsync(1));
    expect(last().source).toEqual(view.source);
  }
  jest.useRealTimers();
});

test('a picture that did not load can be tried again', async () => {
  const view = await show({ source: 'https://example.org/a.jpg', style: { width: 200, height: 200 } });
  await act(async () => view.onError?.());
  // From here on last() throws unless the press draws the picture again.
  mockShown = [];
  const box = screen.root;
  if (!box) throw new Error('Nothing stands in for the picture');
  // No layout happens in a test, so the box is told its size. Its shorter side of 200 is above the
  // 80 from which the retry button is drawn.
  await act(async () => box.props.onLayout({ nativeEvent: { layout: { width: 200, height: 200 } } }));
  await userEvent.press(screen.getByRole('button'));
  expect(last().source).toEqual(view.source);
});
