import type { RawFile, RawGeolocation, RawSize, RawTimestamp } from './value';

type RawMediaBase = {
  messageId: string;
  roomId: string;
  name: string;
  createdAt: RawTimestamp;
  updatedAt: RawTimestamp;
};

export type RawImagePreview = Pick<RawFile, 'downloadUrl'> & { size?: RawSize };

type RawImageSummary = RawMediaBase & { type: 'image'; geolocation?: RawGeolocation; preview: RawImagePreview };

type RawDocumentSummary = RawMediaBase & { type: 'document'; downloadUrl: string };

/** A photo or document of a room as its galleries show it. */
export type RawMiniMedia = RawImageSummary | RawDocumentSummary;

export type RawDirectoryFile = RawImageSummary | RawDocumentSummary | (RawMediaBase & { type: 'video' });

/** A folder of a room's documents. */
export type RawDirectory = {
  roomId: string;
  name: string;
  /** Place among its siblings. */
  index: number;
  /** 1 at the top. */
  depth: number;
  deepestChildDepth: number;
  /** Twenty zeros at the top. */
  parentDirectoryId: string;
  files: readonly RawDirectoryFile[];
};
