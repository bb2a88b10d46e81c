/** A link of the dynamic-link service, with the campaign that it carries. */
export type DynamicLink = { url: string; utmParameters: Readonly<Record<string, string>> };

export interface Links {
  /** The link that started the app, if one did. */
  getInitialUrl(): Promise<string | null>;
  onUrl(listener: (url: string) => void): () => void;
  getInitialDynamicLink(): Promise<DynamicLink | null>;
  onDynamicLink(listener: (link: DynamicLink) => void): () => void;
  /** Opens a link outside the app; rejects when nothing can open it. */
  open(url: string): Promise<void>;
  /** Has the phone's browser save a file of the back end, however long after the tap that asked for it. */
  download(url: string): Promise<void>;
}
