import type { InputPartition } from '../domain/attachment';
import type { Coordinates } from '../runtime/helpers';
import type { UploadQuality } from './imageHelper';

export type DeviceFile = {
  /** As it's shown and as the back end gets to know it. */
  filename: string;
  path: string;
};

type FileBase = DeviceFile & {
  /** In bytes; 0 while nobody has measured it. */
  size?: number;
};

type Captioned = { caption?: readonly InputPartition[] };

type Located = {
  coordinates?: Coordinates;
  /** The position is still being looked for, under this id. */
  coordinatesRequestId?: string;
};

export type ModernImage = FileBase & Captioned & Located & { contentType: 'image'; quality: UploadQuality };

export type ModernVideo = FileBase &
  Captioned &
  Located & {
    contentType: 'video';
    /** Where its preview lies. */
    thumbnail?: string;
  };

export type ModernAudio = FileBase & Captioned & { contentType: 'audio' };

export type ModernDocument = FileBase & { contentType: 'document' };

/** A file of this device with all that the back end will want to know of it. */
export type ModernFile = ModernImage | ModernVideo | ModernAudio | ModernDocument;

type Measured = Pick<FileBase, 'size'>;
type Described<File extends ModernFile> = Omit<File, 'contentType' | 'filename' | 'path' | 'coordinatesRequestId'>;

export const ModernFileHelper = {
  /** For files from other apps, of which hardly more than the name is known. */
  any(
    contentType: ModernFile['contentType'],
    filename: string,
    path: string,
    { size = 0, quality = 'standard' }: Measured & { quality?: UploadQuality } = {},
  ): ModernFile {
    return contentType === 'image'
      ? { contentType, filename, path, size, quality }
      : { contentType, filename, path, size };
  },

  media: (
    contentType: 'image' | 'video',
    filename: string,
    path: string,
    { size, quality }: Measured & { quality: UploadQuality },
  ): ModernImage | ModernVideo => ({ contentType, filename, path, size, quality }),

  image: (
    filename: string,
    path: string,
    { size, caption, coordinates, quality }: Described<ModernImage>,
  ): ModernImage => ({ contentType: 'image', filename, path, size, caption, coordinates, quality }),

  video: (
    filename: string,
    path: string,
    { size, caption, coordinates, thumbnail }: Described<ModernVideo> = {},
  ): ModernVideo => ({ contentType: 'video', filename, path, size, caption, coordinates, thumbnail }),

  document: (filename: string, path: string, { size }: Measured): ModernDocument => ({
    contentType: 'document',
    filename,
    path,
    size,
  }),

  isMedia: (file: ModernFile): file is ModernImage | ModernVideo =>
    file.contentType === 'image' || file.contentType === 'video',

  getCoordinates: (file: ModernFile) => (ModernFileHelper.isMedia(file) ? file.coordinates : undefined),

  getText: (file: ModernFile) => (file.contentType === 'document' ? undefined : file.caption),

  /** The picture that stands for the file. */
  getThumbnail(file: ModernFile): string | undefined {
    if (file.contentType === 'image') return file.path;
    return file.contentType === 'video' ? file.thumbnail : undefined;
  },
};
