export type PickedFile = {
  /** Of a copy that belongs to the app, or in a browser of the file's content. Whoever wants to keep it moves it. */
  path: string;
  name: string;
  /** In bytes. */
  size: number;
};

export interface FilePicker {
  /** Opens the phone's own picker for any number of files of any kind. Without a choice the list is empty. */
  pickDocuments(): Promise<readonly PickedFile[]>;
}
