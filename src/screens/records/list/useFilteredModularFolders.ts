/*
 * Selects the records of one schema in a room and narrows them down by title, keeping the shape of
 * an object keyed by id.
 */
import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { normalizeSoughtText, normalizeTextForSearch } from 'shared/core/domain/condition';
import { getModularRecordTitle } from 'shared/core/domain/record';
import { ModularFolderSelectors, type ModularFolders } from 'shared/core/modules/modularFolder';

/** The room's records of the schema whose title holds the text, whatever its case and its accents. */
export function useFilteredModularFolders(roomId: string, schemaId: string, searchText: string) {
  const { isLoaded, folders } = useSelector(
    ModularFolderSelectors.selectModularFoldersWithRoomIdAndSchemaId({ roomId, schemaId }),
  );
  // Normalising thousands of titles is costly, so it is repeated only when the folders or the text
  // change.
  const filtered = useMemo((): ModularFolders => {
    // Hands back the very same object, so memos that depend on it stay valid while nobody
    // searches.
    if (searchText === '') return folders;
    const sought = normalizeSoughtText(searchText);
    // An id may have no record behind it; such entries drop out of a search.
    const isFound = (record: ModularFolders[string]) =>
      record !== undefined && normalizeTextForSearch(getModularRecordTitle(record)).includes(sought);
    return Object.fromEntries(Object.entries(folders).filter(([, record]) => isFound(record)));
  }, [folders, searchText]);
  return { isLoaded, folders: filtered };
}
