export interface VideoThumbnails {
  /** Writes a JPEG picture of the video's beginning into the caches folder and resolves to its path. */
  create(path: string): Promise<string>;
}
