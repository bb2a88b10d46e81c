import type { ImageSize } from '../images/contract';

export type PickedFile = {
  /** Of a copy that belongs to the app, or in a browser of the file's content. Whoever wants to keep it moves it. */
  path: string;
  name: string;
  /** The usual one for what the file holds, without a dot. Empty when neither its type nor its name tells. */
  extension: string;
  /** In bytes. */
  size: number;
};

/** Photos come as JPEG, whatever the phone took them in, with what the camera noted. */
export type PickedMedia =
  | (PickedFile & ImageSize & { kind: 'photo' })
  | (PickedFile & { kind: 'video' })
  /** Has gone since, or bears the name of a picture and is none. */
  | { kind: 'unreadable'; name: string };

type PickOptions = {
  multiple: boolean;
  /** Runs when the user has chosen: it may take a while until the files are there. */
  onChosen?(): void;
};

/** Opens the phone's own pickers. Without a choice the list is empty. */
export interface FilePicker {
  pickDocuments(options: PickOptions): Promise<readonly PickedFile[]>;
  /** From the library of photos, and of videos unless they are left out. */
  pickMedias(options: PickOptions & { withVideos: boolean }): Promise<readonly PickedMedia[]>;
}
