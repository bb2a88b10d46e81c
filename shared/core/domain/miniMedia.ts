import type { ImageSize } from './attachment';
import type { Geolocation } from './geolocation';

type MiniMediaBase = {
  /** In the galleries that of the summary itself, in a directory the message's. */
  id: string;
  isMiniMedia: true;
  messageId: string;
  roomId: string;
  name: string;
  createdAt: Date;
  updatedAt: Date;
};

export type MiniImage = MiniMediaBase & {
  type: 'image';
  geolocation?: Geolocation;
  preview: { downloadUrl: string; size?: ImageSize };
};

/** Only directories list videos. */
export type MiniVideo = MiniMediaBase & { type: 'video' };

export type MiniDocument = MiniMediaBase & { type: 'document'; downloadUrl: string };

/** The file of a message, as galleries and directories show it. */
export type MiniMedia = MiniImage | MiniVideo | MiniDocument;
