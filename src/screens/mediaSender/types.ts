import type { InputPartition } from 'shared/core/domain/attachment';
import type { UploadQuality } from 'shared/core/files/imageHelper';
import type { MediaSenderContext } from 'shared/core/runtime/helpers';

/** What leaving the screen does: go back, or show another route in its place. */
export type MediaSenderBackButton = 'back' | { name: string; options?: Readonly<Record<string, unknown>> };

export type MediaSenderParams = {
  /** Where the files go. They wait in the sender bucket of that place. */
  context: MediaSenderContext;
  backButton: MediaSenderBackButton;
  /** Whoever leaves drops the files. */
  shouldDeleteFilesOnBack: boolean;
  allowAdd: boolean;
  savedCaption?: readonly InputPartition[];
  /** Chosen earlier for the same place. */
  uploadQuality?: UploadQuality;
  /** How the screen comes in: from the side unless it says otherwise. */
  transition?: 'default' | 'disabled' | 'fromPreview';
};
