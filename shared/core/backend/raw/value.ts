/** A time as the document database hands it to the client. */
export interface RawTimestamp {
  toDate(): Date;
}

/** The same document on the back end's side, where a time is a date. */
export type Stored<Raw> = Raw extends RawTimestamp
  ? Date
  : Raw extends readonly (infer Item)[]
    ? readonly Stored<Item>[]
    : Raw extends object
      ? { readonly [Key in keyof Raw]: Stored<Raw[Key]> }
      : Raw;

/** What one side stores for itself and the other carries along unread. */
export type RawOpaque =
  null | boolean | number | string | RawTimestamp | readonly RawOpaque[] | { readonly [key: string]: RawOpaque };

export type RawFile = { filename: string; downloadUrl: string };

export type RawSize = { width: number; height: number };

export type RawCoordinates = { latitude: number; longitude: number };

export type RawGeolocation = {
  coords: RawCoordinates;
  address?: { description: string; googlePlaceId?: string };
};

export type RawTextPart =
  { type: 'text'; content: string } | { type: 'mention'; userId: string } | { type: 'mention-everyone' };

/** A message's text, a caption or a transcription. */
export type RawText = readonly RawTextPart[];
