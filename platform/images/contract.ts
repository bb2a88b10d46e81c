export type ImageSize = { width: number; height: number };

export interface Images {
  /** Pixel size as it is shown, the file's orientation applied. */
  measure(path: string): Promise<ImageSize>;
  /**
   * Writes a JPEG copy into the caches folder and resolves to its path. The copy fits into the box, keeps its
   * proportions and is never larger than the original; the orientation is applied to the pixels. Of a photo, it keeps what
   * the camera noted: time, place and device. `quality` goes up to 100.
   */
  resizeToJpeg(path: string, box: ImageSize, quality: number): Promise<string>;
  /** Brings a picture to where `ImageView` finds it without network. One that is there already isn't fetched again. */
  fetchAhead(address: string, signal: AbortSignal): Promise<void>;
}
