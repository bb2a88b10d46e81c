export const LoaderStatus = { LOADING: 'loading', SUCCESS: 'success', FAILURE: 'failure' } as const;
export type LoaderStatus = (typeof LoaderStatus)[keyof typeof LoaderStatus];

/** What an action tells about the progress of the work with this id. */
export type LoaderUpdate = { readonly id: string; readonly status: LoaderStatus; readonly error?: unknown };

/** Carried by an action of any type, it updates the loader. */
export type LoaderMeta<Update extends LoaderUpdate = LoaderUpdate> = { readonly loader: Update };

export type Loader = LoaderUpdate & {
  /** Starts less ends. The status only tells of the last of them. */
  readonly loadingCounter: number;
};

export type LoaderState = Readonly<Record<string, Loader>>;

/** The part of the store's state that this domain's selectors read. */
export type LoaderSlice = { loader: LoaderState };
