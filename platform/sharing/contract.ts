export type SharedContent = { title?: string; text?: string; url?: string; paths?: readonly string[] };

export interface Sharing {
  /** Opens the file in the phone's viewer for its type. */
  openFile(path: string, filename: string): Promise<void>;
  /** Adds a photo or a video to an album of the photo library. */
  saveToPhotoLibrary(path: string, album: string): Promise<void>;
  /**
   * The system's share sheet; a device without one keeps the files and copies the text, and says "copied". Only some
   * devices tell that somebody has closed the sheet.
   */
  share(content: SharedContent): Promise<'shared' | 'copied' | 'dismissed'>;
  copyToClipboard(text: string): Promise<void>;
}

export type ReceivedItem =
  | { text: string }
  /** The file may have gone by the time that somebody reads it. */
  | { path: string; name: string; contentType: string };

/** What other apps share with this one. */
export interface ReceivedShares {
  /** Each share is handed out once. */
  take(): Promise<readonly ReceivedItem[]>;
  /** Remembers that people have said what becomes of the latest share: the next start doesn't bring it again. */
  settle(): Promise<void>;
}
