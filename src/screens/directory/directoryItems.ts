import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition';
import type { Directory } from 'shared/core/domain/directory';
import type { MiniMedia } from 'shared/core/domain/miniMedia';

/** A file in the folder that holds it. A search may find it in several. */
export type FiledMedia = { readonly directoryId: string; readonly media: MiniMedia };

type DirectoryItems = { readonly directories: readonly Directory[]; readonly files: readonly FiledMedia[] };

export const getFilesOf = ({ id, files }: Directory): readonly FiledMedia[] =>
  files.map((media) => ({ directoryId: id, media }));

/** What has the text in its name, in a folder and in all below it. The folder itself comes first in its `tree`. */
export function searchDirectory(tree: readonly Directory[], filter: string): DirectoryItems {
  const sought = normalizeSoughtText(filter);
  const isFound = ({ name }: { name: string }) => normalizeTextForSearch(name).includes(sought);
  return {
    directories: tree.slice(1).filter(isFound),
    files: tree.flatMap(getFilesOf).filter(({ media }) => isFound(media)),
  };
}

type Removal = { readonly directoryId: string; readonly messageIds: readonly string[] };

/**
 * Selected files leave the folder on screen. Those that only a search has found, below it, leave the folders there. While
 * one goes on, a file shows in every folder that holds it, selected in all of them.
 */
export function getRemovals(
  [shown, ...below]: readonly Directory[],
  messageIds: readonly string[],
  isSearching: boolean,
): Removal[] {
  if (!shown) return [];
  const findIn = ({ files }: Directory, ids: readonly string[]) =>
    ids.filter((id) => files.some(({ messageId }) => messageId === id));
  const inShown = findIn(shown, messageIds);
  const others = isSearching ? messageIds : messageIds.filter((id) => !inShown.includes(id));
  const removals = below.map((directory) => ({ directoryId: directory.id, messageIds: findIn(directory, others) }));
  return [{ directoryId: shown.id, messageIds: inShown }, ...removals].filter(
    (removal) => removal.messageIds.length > 0,
  );
}
