/*
 * Translates wishes for a copy of a stored picture into the image proxy's query parameters, and
 * reads such an address back into wishes. The setters only note what they are given and answer the
 * builder for chaining; `buildUrl` decides what is usable and leaves out the rest. `fromUrl`
 * starts from either kind of address, so a proxy address can be changed without wrapping it in
 * another.
 */
import type { ImageSize } from '../../domain/attachment';
import { getEnvironment, getImageProxyUrl } from '../../runtime/environment';
import type { Coordinates } from '../../runtime/helpers';

export const imageFormats = ['jpg', 'png', 'webp', 'avif'] as const;
export type ImageFormat = (typeof imageFormats)[number];

type Box = Partial<ImageSize>;

const isImageFormat = (text: string | null): text is ImageFormat => imageFormats.some((format) => format === text);

/** Zero and what is no number ask for no size at all. */
const toSize = ({ width, height }: Box = {}): ImageSize | undefined =>
  width && height ? { width, height } : undefined;

const writeBox = ({ width, height }: ImageSize) => `${width}x${height}`;

/**
 * Reads as much as it can: '640wx480.5h' gives 640 and 480.5. Text such as 'axb' gives a box of
 * NaN, which `toSize` drops later, and '640' without a second side gives none.
 */
function readBox(text: string | null): Box | undefined {
  const [width, height] = text ? text.split('x') : [];
  return width === undefined || height === undefined
    ? undefined
    : { width: Number.parseFloat(width), height: Number.parseFloat(height) };
}

/** The address at which the image proxy gives a copy of a stored picture, in the wanted size and form. */
export class ImageProxyBuilder {
  private geolocation?: Coordinates;
  private containMax?: Box;
  private coverMax?: Box;
  private format?: string;
  private quality?: number;
  private debugMode?: boolean;

  constructor(private readonly baseUrl: string) {}

  /** Without a proxy no address is one of its own. */
  static isProxyUrl(url: string): boolean {
    const proxyUrl = getImageProxyUrl();
    // Any address starts with the empty text, so without the first check all of them would count
    // as the proxy's.
    return proxyUrl !== '' && url.startsWith(proxyUrl);
  }

  static parseProxyUrl(proxyUrl: string): ImageProxyBuilder {
    const query = new URL(proxyUrl).searchParams;
    const baseUrl = query.get('url');
    if (!baseUrl) throw new Error('Invalid proxy url');
    const builder = new ImageProxyBuilder(baseUrl);
    builder.containMax = readBox(query.get('containMax'));
    builder.coverMax = readBox(query.get('coverMax'));
    const [latitude, longitude] = [query.get('lat'), query.get('lon')];
    // These are still texts, so '0' passes and a position on the equator or the prime meridian is
    // kept.
    if (latitude && longitude) {
      builder.setGeolocation({ latitude: Number.parseFloat(latitude), longitude: Number.parseFloat(longitude) });
    }
    const format = query.get('format');
    if (isImageFormat(format)) builder.setFormat(format);
    const quality = query.get('quality');
    // Text that is no number becomes NaN here, which `buildUrl` leaves out.
    if (quality) builder.setQuality(Number.parseFloat(quality));
    // A bare 'debug' has the empty value and switches the mode on; only 'false', '0' or a missing
    // parameter leave it off.
    return builder.setDebugMode(query.has('debug') && !['false', '0'].includes(query.get('debug') ?? ''));
  }

  /** Of an address that isn't the proxy's, one that asks for nothing yet. */
  static fromUrl(url: string): ImageProxyBuilder {
    return ImageProxyBuilder.isProxyUrl(url) ? ImageProxyBuilder.parseProxyUrl(url) : new ImageProxyBuilder(url);
  }

  /**
   * As with the other setters, undefined takes back an earlier value, also one read from an
   * address.
   */
  setGeolocation(geolocation?: Coordinates): this {
    this.geolocation = geolocation;
    return this;
  }

  /** The copy fits into the box. */
  setContainMax(width?: number, height?: number): this {
    this.containMax = { width, height };
    return this;
  }

  /** The copy covers the box. */
  setCoverMax(width?: number, height?: number): this {
    this.coverMax = { width, height };
    return this;
  }

  setFormat(format?: string): this {
    this.format = format;
    return this;
  }

  setQuality(quality?: number): this {
    this.quality = quality;
    return this;
  }

  setDebugMode(debugMode?: boolean): this {
    this.debugMode = debugMode;
    return this;
  }

  getBaseUrl(): string {
    return this.baseUrl;
  }

  getPreferredSize(): ImageSize | undefined {
    // The same precedence as in `buildUrl`: the box to fit into wins, and the other counts only if
    // the first is unusable.
    return toSize(this.containMax) ?? toSize(this.coverMax);
  }

  buildUrl(): string {
    if (!getEnvironment().IMAGE_PROXY.ENABLED) return this.baseUrl;
    // Parameters that the proxy's configured address already has, such as a key, stay in place
    // because the others are added to it.
    const url = new URL(getImageProxyUrl());
    const query = url.searchParams;
    query.set('url', this.baseUrl);
    const [containMax, coverMax] = [toSize(this.containMax), toSize(this.coverMax)];
    if (containMax) query.set('containMax', writeBox(containMax));
    else if (coverMax) query.set('coverMax', writeBox(coverMax));
    if (this.format) query.set('format', this.format);
    // Zero and NaN are left out like a missing quality.
    if (this.quality) query.set('quality', String(this.quality));
    // The object is tested, not its numbers, so latitude 0 and longitude 0 are still written.
    if (this.geolocation) {
      query.set('lat', String(this.geolocation.latitude));
      query.set('lon', String(this.geolocation.longitude));
    }
    if (this.debugMode) query.set('debug', 'true');
    return url.toString();
  }
}
