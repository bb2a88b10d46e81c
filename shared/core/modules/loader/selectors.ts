import { type LoaderSlice, LoaderStatus } from './types';

export const selectLoaderState = ({ loader }: LoaderSlice) => loader;

export const selectLoader = (id: string) => (state: LoaderSlice) => selectLoaderState(state)[id];

/** What the last report said. */
export const selectIsLoading = (id: string) => (state: LoaderSlice) =>
  selectLoader(id)(state)?.status === LoaderStatus.LOADING;

/** Whether anything under this id is still under way, when there can be several things. */
export const selectLoading = (id: string) => (state: LoaderSlice) => (selectLoader(id)(state)?.loadingCounter ?? 0) > 0;

export const selectLoadingStartsWith = (prefix: string) => (state: LoaderSlice) =>
  Object.values(selectLoaderState(state)).some(
    ({ id, status }) => id.startsWith(prefix) && status === LoaderStatus.LOADING,
  );
