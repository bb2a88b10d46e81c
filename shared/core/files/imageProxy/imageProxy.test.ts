/*
 * Checks how requests to the image proxy are written and read back, and which addresses count as
 * the app's own storage. The environment is replaced by an object that tests may change; it is set
 * again before each of them.
 */
import { type ImageFormat, ImageProxyBuilder } from './ImageProxyBuilder';
import { isZelforUrl } from './storageUrls';

/**
 * Jest lets a lifted `jest.mock` factory refer to outer variables only if their names begin with
 * 'mock'. The functions below read the object when called, so later changes take effect.
 */
const mockEnvironment = { IMAGE_PROXY: { ENABLED: true, URL: 'https://proxy.example/images?key=1' } };
jest.mock('../../runtime/environment', () => ({
  getEnvironment: () => mockEnvironment,
  getImageProxyUrl: () => mockEnvironment.IMAGE_PROXY.URL,
  getHostUrl: () => 'http://10.0.2.2:4400',
}));

/**
 * The space, the accent and the '&' show whether the address survives being put into another one's
 * query.
 */
const original = 'https://storage.googleapis.com/zelfor/rooms/1/Étage 3.jpg?a=1&b=2';
const create = () => new ImageProxyBuilder(original);
/**
 * Checks the key and the picture's address, then cuts off everything up to the end of that
 * address. The cut can stop at the next '&' because those inside the address are written as %26.
 */
const queryOf = (builder: ImageProxyBuilder) => {
  const { searchParams } = new URL(builder.buildUrl());
  expect([searchParams.get('key'), searchParams.get('url')]).toEqual(['1', original]);
  return new URL(builder.buildUrl()).search.replace(/^.*?&url=[^&]*&?/, '');
};

beforeEach(() => {
  mockEnvironment.IMAGE_PROXY = { ENABLED: true, URL: 'https://proxy.example/images?key=1' };
});

// The parameters come in the order in which `buildUrl` writes them, not that of the setters: in
// the last row debug is set first and written last.
test.each([
  ['nothing', create(), ''],
  ['a box to fit into', create().setContainMax(640, 640), 'containMax=640x640'],
  ['both boxes', create().setCoverMax(256, 256).setContainMax(1600.5, 900), 'containMax=1600.5x900'],
  ['half a box', create().setCoverMax(256, 0), ''],
  ['quality 0 at 0, 0', create().setQuality(0).setGeolocation({ latitude: 0, longitude: 0 }), 'lat=0&lon=0'],
  [
    'everything',
    create().setDebugMode(true).setQuality(80).setFormat('webp').setCoverMax(256, 128),
    'coverMax=256x128&format=webp&quality=80&debug=true',
  ],
])('a request for %s', (_, builder, query) => expect(queryOf(builder)).toBe(query));

test('a request can be read back and written again', () => {
  const position = { latitude: 48.8566, longitude: -2.3522 };
  const written = create().setCoverMax(1600, 1200).setFormat('avif').setQuality(75).setGeolocation(position).buildUrl();
  const read = ImageProxyBuilder.fromUrl(written);
  expect(read.getBaseUrl()).toBe(original);
  expect(read.getPreferredSize()).toEqual({ width: 1600, height: 1200 });
  expect(read.buildUrl()).toBe(written);
});

// The second column is the size that was read, the third the query written from it.
test.each([
  ['&containMax=640wx480.5h', { width: 640, height: 480.5 }, ''],
  ['&containMax=axb&coverMax=256x256', { width: 256, height: 256 }, 'coverMax=256x256'],
  ['&containMax=640', undefined, ''],
  ['&format=gif&quality=best&lat=1', undefined, ''],
  ['&debug=0', undefined, ''],
  ['&debug=false', undefined, ''],
  ['&debug', undefined, 'debug=true'],
])('of the request %s what makes sense is read', (query, size, rewritten) => {
  const read = ImageProxyBuilder.fromUrl(
    `${mockEnvironment.IMAGE_PROXY.URL}&url=${encodeURIComponent(original)}${query}`,
  );
  expect(read.getPreferredSize()).toEqual(size);
  // A row with a size but no third column checks only the size; the first would be written as
  // 640x480.5.
  if (!size || rewritten) expect(queryOf(read)).toBe(rewritten);
});

test('an address that only begins like the proxy is refused', () => {
  // The configured address has the right beginning but no 'url' parameter, so there is no picture
  // to ask for.
  expect(() => ImageProxyBuilder.fromUrl(mockEnvironment.IMAGE_PROXY.URL)).toThrow('Invalid proxy url');
});

test('without a proxy pictures come from the storage as they are', () => {
  // With the empty address no picture counts as the proxy's, and the box and format are ignored.
  mockEnvironment.IMAGE_PROXY = { ENABLED: false, URL: '' };
  const format: ImageFormat = 'jpg';
  expect(ImageProxyBuilder.fromUrl(original).setContainMax(256, 256).setFormat(format).buildUrl()).toBe(original);
});

// The local storage lies under '/storage/' of the host, so neither the host alone nor that path
// elsewhere is enough.
test.each([
  ['https://storage.googleapis.com/somebody/a.jpg', true],
  ['http://10.0.2.2:4400/storage/a.jpg', true],
  ['http://10.0.2.2:4400/other/a.jpg', false],
  ['https://example.org/storage/a.jpg', false],
  ['/device-files/a.jpg', false],
])('%s is of the own storage: %s', (url, isOwn) => expect(isZelforUrl(url)).toBe(isOwn));
